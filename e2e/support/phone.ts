import type { Browser, Page } from 'playwright-core'

const sizes = {
  smallPhone: { width: 320, height: 640 },
  phone: { width: 390, height: 844 },
  tablet: { width: 820, height: 1180 },
}

export interface PhoneOptions {
  /** The address of the service's API, where it isn't on the app's host. */
  api?: string
  size?: keyof typeof sizes
  /** Is signed in from the start. */
  teacher?: { phone: string; password: string }
  /** Opened for the first time: Android then asks for consent before anything else. */
  firstLaunch?: boolean
  /** What the app's storage holds at the start, by key. */
  storage?: Record<string, unknown>
}

/** A new browser context with an empty page, for the app at `url`. */
export async function newPhone(
  browser: Browser,
  url: string,
  { api = `${url}/xcx/api`, size = 'phone', teacher, firstLaunch, storage }: PhoneOptions = {},
): Promise<Page> {
  const context = await browser.newContext({
    viewport: sizes[size],
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    reducedMotion: 'reduce',
  })
  await context.addInitScript(fillStorage, {
    ...(!firstLaunch && { launchConsent: true }),
    ...(teacher && (await signIn(api, teacher))),
    ...storage,
  })
  return context.newPage()
}

/** Throttles the page's CPU by this factor. */
export async function slowDown(page: Page, times: number) {
  const device = await page.context().newCDPSession(page)
  await device.send('Emulation.setCPUThrottlingRate', { rate: times })
}

/** At the next page load, the local storage is as it was on the new phone. */
export const resetStorage = (page: Page) =>
  page.evaluate(() => sessionStorage.setItem('journey', 'reset'))

/** Runs in the browser at every page load, and acts at the first and after a reset. */
function fillStorage(entries: object) {
  // Frames share the storage, and the empty first page has none.
  if (window !== top || origin === 'null') return
  const state = sessionStorage.getItem('journey')
  if (state === 'filled') return
  if (state === 'reset') localStorage.clear()
  sessionStorage.setItem('journey', 'filled')
  for (const [key, value] of Object.entries(entries)) {
    localStorage.setItem(`app:${key}`, JSON.stringify(value))
  }
}

/** The storage entries of a signed-in teacher. */
async function signIn(api: string, { phone, password }: { phone: string; password: string }) {
  const call = async (path: string, init?: RequestInit) => {
    const reply = await fetch(`${api}/user/auth/${path}`, init)
    return (await reply.json()).data
  }
  const session = await call('login/password', {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ phone, password, deviceType: 'APP' }),
  })
  const identity = await call('identify/info', { headers: { token: session.token } })
  return { ...session, ...(identity && { user_current_identity: identity }) }
}
