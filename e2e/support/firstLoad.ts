import type { Page } from 'playwright-core'

/** In KB, compressed, however many pages the app has. */
export const firstLoadBudget = 160

/**
 * KB that the home tab needs in order to show: the document, its scripts and styles, and the app's
 * own pictures. Not the service's replies, nor the fonts and preloaded pages that follow.
 */
export async function measureFirstLoad(page: Page): Promise<number> {
  await page.locator('.home-page').waitFor()
  await page.waitForLoadState('networkidle')
  return page.evaluate(() => {
    const [html] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
    const resources = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    const files = resources.filter(
      ({ name, startTime }) =>
        name.includes('/static/') ||
        (name.includes('/assets/') && startTime < html.domContentLoadedEventEnd),
    )
    return [html, ...files].reduce((sum, { transferSize }) => sum + transferSize, 0) / 1000
  })
}
