import { buffer } from 'node:stream/consumers'
import { read, utils } from '@e965/xlsx'
import type { Page } from 'playwright-core'

/** Saves the file that the app has opened under this name, and closes it. */
export async function saveOpenedFile(page: Page, name: string | RegExp): Promise<Buffer> {
  const viewer = page.getByRole('dialog', { name })
  // The service writes the file, and then the phone draws it: each may take its time.
  await viewer.waitFor()
  await viewer.getByRole('button', { name: '分享' }).click()
  const [file] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: '保存', exact: true }).click(),
  ])
  const bytes = await buffer(await file.createReadStream())
  await viewer.getByRole('button', { name: '关闭' }).click()
  return bytes
}

/** The rows of the spreadsheet that the app has opened. */
export async function readOpenedTable(page: Page, name: string | RegExp): Promise<unknown[][]> {
  const { Sheets, SheetNames } = read(await saveOpenedFile(page, name))
  return utils.sheet_to_json(Sheets[SheetNames[0]], { header: 1 })
}
