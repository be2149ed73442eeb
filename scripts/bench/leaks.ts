import { readdir } from 'node:fs/promises'
import { withQuery, type PageAddress } from '@e2e/support/everyPage/addresses'
import { heapOf, openOnTop, type Phone } from './phone'
import { watchRunning } from './running'
import type { Section } from './section'

const size = 50
const warmUp = 10

export const leaks: Section = {
  description: `${size} pages are opened from the home tab and closed, one after another`,
  runs: 1,
  fullSpeedOnly: true,
  usesCamera: true,
  async measure(phone) {
    const { page, server } = phone
    await page.addInitScript(watchRunning)
    await page.goto(server.url)
    const pages = (await findPages()).map((address) => withQuery(address, server))
    const chosen = Array.from(
      { length: size },
      (_, at) => pages[Math.floor((at / size) * pages.length)],
    )

    // The code of a page stays loaded: only what is left by its second visit has leaked.
    for (const address of chosen) await visit(phone, address)
    const heaps: number[] = []
    for (const address of chosen) {
      await visit(phone, address)
      heaps.push(await heapOf(phone))
    }

    // Nothing runs on this tab but the socket of the push messages, once a last notice has gone.
    await page.getByRole('link', { name: '我的', exact: true }).click()
    await page.waitForTimeout(6000)
    const left = (await page.evaluate(() => whatRuns())).filter((name) => name !== 'socket /push')

    return {
      [`heap after ${warmUp} pages, MB`]: heaps[warmUp - 1],
      [`heap after ${size} pages, MB`]: heaps[size - 1],
      ...Object.fromEntries(left.map((name) => [`left running: ${name}`, 1])),
    }
  },
  targets: [
    {
      label: 'heap grown, MB',
      value: (mb) => mb[`heap after ${size} pages, MB`] - mb[`heap after ${warmUp} pages, MB`],
      atMost: 2,
    },
    {
      label: 'left running',
      value: (figures) =>
        Object.keys(figures).filter((name) => name.startsWith('left running')).length,
      atMost: 0,
    },
  ],
}

/** Those that open without a message from another page. */
async function findPages(): Promise<PageAddress[]> {
  const files = await readdir('e2e', { recursive: true })
  const lists = files.filter((file) => file.endsWith('pages.ts')).toSorted()
  const addresses = await Promise.all(
    lists.map(async (file) => (await import(`@e2e/${file}`)).default),
  )
  const isTab = ({ path }: PageAddress) => /^\/pages\/(index|homework|class|my)\/index$/.test(path)
  return addresses
    .flat()
    .filter((address) => !isTab(address) && !address.signedOut && !address.messages)
}

async function visit(phone: Phone, address: string) {
  const { page } = phone
  await openOnTop(phone, address)
  // Its data and pictures arrive, and its camera starts.
  await page.waitForTimeout(800)
  const home = page.locator('.home-page')
  const question = page.locator('.van-dialog__confirm')
  // A sheet that opens with the page closes before it, and a camera asks whether to leave.
  while (!(await home.isVisible())) {
    if (await question.isVisible()) await question.click()
    else await page.evaluate(() => history.back())
    await page.waitForTimeout(300)
  }
}
