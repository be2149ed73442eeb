import type { Page } from 'playwright-core'
import { waitTimeout } from '@e2e/support/timeouts'

const topPage = 'section.page:not([inert])'
const otherTypes = ['search', 'checkbox', 'radio', 'file', 'password']
const typing = `input${otherTypes.map((type) => `:not([type=${type}])`).join('')}, textarea`

/**
 * Leaves the open page by its arrow, untouched and then with typed text. Lists a question that came
 * for no reason, and texts that got lost without one. `reopen` opens the page again.
 */
export async function checkLeaving(page: Page, reopen: () => Promise<unknown>) {
  const arrow = page.locator(`${topPage} .nav-bar .back`).filter({ visible: true }).first()
  const question = page.getByRole('alertdialog')
  const fields = page.locator(`${topPage} :is(${typing}):not([inert] *)`).filter({ visible: true })
  const path = () => new URL(page.url()).pathname
  const opened = path()

  /** The title of a page with several steps says which one is open. */
  const step = async () => (await page.locator(`${topPage} .nav-bar h1`).allInnerTexts()).join()

  /** Gives the question that comes up before another page does. */
  async function goBack(): Promise<string | undefined> {
    const left = await step()
    await arrow.click()
    const deadline = Date.now() + waitTimeout
    while (path() === opened) {
      if (await question.isVisible()) return question.innerText()
      if ((await step()) !== left && path() === opened) return goBack()
      if (Date.now() > deadline) throw new Error(`${opened} can't be left by its arrow`)
      await page.waitForTimeout(50)
    }
  }

  // Tabs and cameras have no arrow, and some pages begin with a question or a sheet.
  const cover = question.or(page.getByRole('dialog')).filter({ visible: true })
  if (!(await arrow.isVisible()) || (await cover.count())) return []
  // Only while something acts on the back button is there a second entry for the page.
  if (await page.evaluate(() => history.state.spare)) {
    const needless = await goBack()
    if (needless) return [`asks about an untouched page: ${needless}`]
    await reopen()
  }
  const typed: string[] = []
  for (const field of await fields.all()) {
    if (!(await field.isEditable())) continue
    const isNumber = await field.evaluate((it) =>
      it.matches('[inputmode], [type=number], [type=tel]'),
    )
    await field.fill(isNumber ? '7' : '甲乙')
    typed.push(
      await field.evaluate((it) => it.ariaLabel || it.getAttribute('placeholder') || it.className),
    )
  }
  if (!typed.length || (await goBack())) return []
  await reopen()
  const texts = await Promise.all((await fields.all()).map((field) => field.inputValue()))
  return texts.some((text) => /^(7|甲乙)$/.test(text))
    ? []
    : [`lost without a question: ${typed.join(', ')}`]
}

/** Lists what a sheet loses without a question when the phone's back button closes it. */
export async function checkSheet(page: Page, button: string): Promise<string[]> {
  const open = () =>
    page.locator(topPage).getByRole('button', { name: button, exact: true }).first().click()
  const sheet = page.getByRole('dialog').filter({ visible: true }).last()
  const question = page.getByRole('alertdialog')
  await open()
  await sheet.waitFor()
  const fields = await sheet.locator(typing).filter({ visible: true }).all()
  for (const field of fields) {
    const isNumber = await field.evaluate((it) => it.matches('[inputmode]'))
    await field.fill(isNumber ? '7' : typedText)
  }
  await page.goBack()
  const closed = () => sheet.waitFor({ state: 'hidden' })
  await Promise.race([question.waitFor(), closed()])
  if (await question.count()) return []
  await open()
  const texts = await Promise.all(fields.map((field) => field.inputValue()))
  return texts.includes(typedText) ? [] : [`lost without a question in the sheet of "${button}"`]
}

const typedText = '甲乙丙丁戊己庚辛'
