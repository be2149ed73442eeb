/*
 * Checks what becomes of essays that were not sent: with two windows, with a second camera on the
 * same essays, and with full storage. The windows share one browser context and so one
 * localStorage. After a reload the remarks on the page tell which essays were kept.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

const upload = '/pages/zw/upload/index'
const remarks = (page: Page) => page.getByPlaceholder('备注（选填，如学生姓名）')
/**
 * Reads the fields as they are now, without waiting; callers poll where the values may come later.
 */
const readRemarks = (page: Page) =>
  remarks(page).evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value))
const isLoaded = (page: Page) => page.getByText('添加下一份作文（').waitFor()

async function reopen(page: Page) {
  // A window behind another one may draw nothing, and then cannot be tapped.
  await page.bringToFront()
  await page.reload()
  await page.getByRole('button', { name: '继续编辑', exact: true }).click()
  // The fields may appear before their remarks are filled in, so this waits until at least one has
  // text.
  await expect.poll(async () => (await readRemarks(page)).join('')).not.toBe('')
  // Sorted, so that callers need not know the order of the essays.
  return (await readRemarks(page)).sort()
}

it('keeps the essays of two windows apart, until one is done with them', async () => {
  const { page, server } = await openApp({ teacher: sampleTeacher, path: upload })
  await isLoaded(page)
  await remarks(page).fill('甲')

  const other = await page.context().newPage()
  await other.goto(server.url + upload)
  await isLoaded(other)
  await remarks(other).fill('乙')
  const stored = () => page.evaluate(() => JSON.stringify(localStorage))
  // The first window can see what the second has saved. Both stacks are then in storage when the
  // first one reloads, and it must still get only its own.
  await expect.poll(stored).toContain('乙')
  await remarks(page).fill('甲一')
  expect(await reopen(page)).toEqual(['甲一'])

  await other.bringToFront()
  await other.getByRole('button', { name: '返回', exact: true }).click()
  await other.locator('a[aria-current=page]', { hasText: '首页' }).waitFor()
  // Now there are two stacks: one is offered, alone.
  expect(['乙', '甲一']).toContain((await reopen(page)).join())
})

it('has one camera at a time for the same essays', async () => {
  const { page, see, tap } = await openApp({ teacher: sampleTeacher, path: upload })
  await isLoaded(page)
  await tap('添加图片')
  await tap('连拍提交(支持多栏)')
  await see('第1篇')

  // The camera's address names the essays, so a second window with it asks for the same ones.
  const duplicate = await page.context().newPage()
  await duplicate.goto(page.url())
  await duplicate.getByText('这些作文已在另一个窗口打开').waitFor()
  await duplicate.locator('a[aria-current=page]', { hasText: '首页' }).waitFor()

  // The one that was there first also goes on after a reload, and the upload page asks nothing.
  await duplicate.close()
  await page.reload()
  await tap('拍照')
  // The finish button can be tapped only once the photo has been taken in.
  await page.locator('.finish.ready').waitFor()
  await tap('完成')
  await page.getByRole('button', { name: '第1张图片', exact: true }).waitFor()
})

it('says once that a full phone keeps nothing new, and still has what it kept', async () => {
  const { page, see, tap, allowErrors } = await openApp({ teacher: sampleTeacher, path: upload })
  // The app logs this error when storage is full, and an error that is not allowed fails the test.
  allowErrors(/was not saved/)
  await isLoaded(page)
  await remarks(page).fill('甲')
  await page.evaluate(() => {
    // Fills storage by halves, from 4,194,304 characters down to 1. With room for 5,000,000, the
    // first filler fits, the next two fail, and 524,288 fits again. One large filler alone could
    // leave room for the new remark.
    for (let length = 2 ** 22; length >= 1; length /= 2) {
      try {
        localStorage.setItem(`filler${length}`, '*'.repeat(length))
      } catch {
        // Half as much may still fit.
      }
    }
  })
  // A few characters may still fit.
  await remarks(page).fill('甲是一个爱写作文的学生')
  await see('未完成的内容无法保留')
  await tap('知道啦')
  // One more change that cannot be kept; it must not bring the message back.
  await remarks(page).pressSequentially('。')
  expect(await page.getByRole('alertdialog').filter({ visible: true }).count()).toBe(0)
  // The failed saves must leave the last remark that did fit, not an empty or cut one.
  expect(await reopen(page)).toEqual(['甲'])
})
