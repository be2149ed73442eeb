import { buffer } from 'node:stream/consumers'
import { read, utils } from '@e965/xlsx'
import type { Page } from 'playwright-core'

/** Saves the spreadsheet that the app has opened under this name, closes it and returns its rows. */
export async function readOpenedTable(page: Page, name: string | RegExp): Promise<unknown[][]> {
  const viewer = page.getByRole('dialog', { name })
  await viewer.getByRole('button', { name: '分享' }).click()
  const [file] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: '保存', exact: true }).click(),
  ])
  const { Sheets, SheetNames } = read(await buffer(await file.createReadStream()))
  await viewer.getByRole('button', { name: '关闭' }).click()
  return utils.sheet_to_json(Sheets[SheetNames[0]], { header: 1 })
}
