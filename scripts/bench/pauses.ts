import type { Page } from 'playwright-core'

/** Returns how to read the longest time, in ms, for which the page has not answered since then. */
export async function watchPauses(page: Page) {
  const longest = await page.evaluateHandle(observePauses)
  return async () => Math.round(await longest.evaluate((read) => read()))
}

/** Runs in the browser, which reports only pauses of 50 ms and more. */
function observePauses() {
  let longest = 0
  new PerformanceObserver((tasks) => {
    for (const { duration } of tasks.getEntries()) longest = Math.max(longest, duration)
  }).observe({ type: 'longtask' })
  return () => longest
}
