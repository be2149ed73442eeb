import axe from 'axe-core'
import type { Page } from 'playwright-core'

const isGrave = (impact?: string | null) => impact === 'serious' || impact === 'critical'

/** The serious and critical findings of axe-core, one line for each element. */
export async function findAccessibilityFaults(page: Page, exemptColours: string[]) {
  await page.evaluate(`${axe.source};0`)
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
      .filter((node) => isGrave(node.impact) && !node.any.some(isExempt))
      .map(({ target, html, any, all, none }) => {
        const [{ message }] = [...all, ...none, ...any]
        const element = html.replace(/ data-v-\w+=""/g, '').slice(0, 120)
        return `axe ${id}: ${target.join(' ')} ${element} (${message})`
      }),
  )
}
