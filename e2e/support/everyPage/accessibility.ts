import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type axe from 'axe-core'
import type { Page } from 'playwright-core'

const axeScript = readFileSync(
  createRequire(import.meta.url).resolve('axe-core/axe.min.js'),
  'utf8',
)

/** Gives a function that lists the serious and critical findings of axe-core on the page. */
export function createAccessibilityCheck(page: Page, exemptColours: string[]) {
  // A page often looks the same under several conditions, and axe takes as long as loading it.
  const findingsByScreen = new Map<string, string[]>()
  return async () => {
    const screen = await page.evaluate(() => `${innerHeight} ${document.body.innerHTML}`)
    if (!findingsByScreen.has(screen))
      findingsByScreen.set(screen, await runAxe(page, exemptColours))
    return findingsByScreen.get(screen)!
  }
}

async function runAxe(page: Page, exemptColours: string[]) {
  await page.evaluate(`${axeScript};0`)
  const violations = await page.evaluate(async () => {
    const { axe: inPage } = window as unknown as { axe: typeof axe }
    // Web views show somebody else's pages.
    const options: axe.RunOptions = { iframes: false, preload: false, resultTypes: ['violations'] }
    return (await inPage.run(options)).violations
  })

  const isExempt = ({ id, data }: axe.CheckResult) =>
    id === 'color-contrast' &&
    [data?.fgColor, data?.bgColor].some((it) => exemptColours.includes(it))

  return violations.flatMap(({ id, nodes }) =>
    nodes
      .filter((node) => ['serious', 'critical'].includes(node.impact!) && !node.any.some(isExempt))
      .map(({ target, html, any, all, none }) => {
        const [{ message }] = [...all, ...none, ...any]
        const element = html.replace(/ data-v-\w+=""/g, '').slice(0, 120)
        return `axe ${id}: ${target.join(' ')} ${element} (${message})`
      }),
  )
}
