import { setTimeout as delay } from 'node:timers/promises'
import type { Page } from 'playwright-core'
import type { Phone } from './phone'

/** Something on the page on top: the first element of this selector that has this text. */
export interface Content {
  selector: string
  text?: string
}

declare global {
  /** In the browser: the time at which the first frame with this content reached the screen. */
  function paintTimeOf(content: Content): Promise<number>
  /** In the browser: taps at that time; milliseconds from it until `result` is painted. */
  function timeTapOn(target: Content, result: Content, when: number): Promise<number>
}

const homePage: Content = { selector: '.home-page' }

/** A teacher needs so long to find what she wants to tap. */
const lookingTime = 500

/**
 * Opens the app and taps `target` half a second after `cue` was painted, whether the phone is busy
 * or not. The script for it is there from the start: sent later, it would wait for a busy phone.
 */
export async function launchAndTap(phone: Phone, cue: Content, target: Content, result: Content) {
  const { page, server } = phone
  await page.addInitScript(installTimers)
  await page.addInitScript(
    ({ homePage, cue, target, result, lookingTime }) => {
      const cuePainted = paintTimeOf(cue)
      const tap = cuePainted.then((time) => timeTapOn(target, result, time + lookingTime))
      Object.assign(window, { launchTimes: Promise.all([paintTimeOf(homePage), cuePainted, tap]) })
    },
    { homePage, cue, target, result, lookingTime },
  )
  await page.goto(server.url, { waitUntil: 'commit' })
  // Asking for the figures is work for the phone too.
  await delay(3000)
  const [homePainted, cuePainted, firstTap] = await page.evaluate<number[]>('launchTimes')
  return { homePainted, cuePainted, firstTap }
}

/** For `timeTap` on a page that was opened without `launchAndTap`. Call it before the page loads. */
export const installTimersIn = ({ page }: Phone) => page.addInitScript(installTimers)

/** Milliseconds from a tap on `target` until `result` is painted. */
export function timeTap({ page }: Phone, target: Content, result: Content) {
  return page.evaluate(
    ({ target, result, lookingTime }) => timeTapOn(target, result, performance.now() + lookingTime),
    { target, result, lookingTime },
  )
}

/** Milliseconds from the back button until the home tab is painted. */
export async function timeBack(page: Page) {
  return page.evaluate(async (home) => {
    const start = performance.now()
    history.back()
    return (await paintTimeOf(home)) - start
  }, homePage)
}

/** Runs in the browser. */
function installTimers() {
  const screen = {
    find({ selector, text = '' }: Content) {
      const elements = document.querySelectorAll(`section.page:not(.covered) ${selector}`)
      return [...elements].find((element) => element.textContent.includes(text))
    },
    waitFor(content: Content) {
      return new Promise<Element>((resolve) => {
        const observer = new MutationObserver(() => {
          const element = screen.find(content)
          if (!element) return
          observer.disconnect()
          resolve(element)
        })
        observer.observe(document, { childList: true, subtree: true, attributeFilter: ['class'] })
      })
    },
  }

  // A dot of text is added in the same frame as the content: the browser reports when such an
  // element reaches the screen, by the same clock as the first paint.
  window.paintTimeOf = async (content) => {
    await screen.waitFor(content)
    const dot = document.createElement('div')
    dot.textContent = '.'
    dot.style.cssText = 'position:fixed;top:0;left:0;font:8px sans-serif'
    dot.setAttribute('elementtiming', 'dot')
    document.body.append(dot)
    return new Promise((resolve) => {
      new PerformanceObserver((list, observer) => {
        const entries = list.getEntries() as Array<PerformanceEntry & { element?: Element }>
        const painted = entries.find(({ element }) => element === dot)
        if (!painted) return
        observer.disconnect()
        resolve(painted.startTime)
      }).observe({ type: 'element' })
    })
  }

  // The tap is a task of the highest priority, as real input is, and counts from when it was due.
  // A touch sent by Playwright is held back for up to a second after the load of a busy page.
  window.timeTapOn = async (target, result, when) => {
    const element = screen.find(target) ?? (await screen.waitFor(target))
    const painted = paintTimeOf(result)
    const now = performance.now()
    const due = Math.max(when, now)
    void scheduler.postTask(
      () => element.dispatchEvent(new MouseEvent('click', { bubbles: true })),
      { priority: 'user-blocking', delay: Math.ceil(due - now) },
    )
    return (await painted) - due
  }
}
