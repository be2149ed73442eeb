/*
 * Opens two pages about polished essays by their addresses, checks what they show, and leaves each
 * by its own back button. Nothing in the app lies behind them, so going back must lead to the home
 * tab.
 */
import { expect, it } from 'vitest'
import { sampleEssays } from '@service/areas/essays/samples'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it("compares a pupil's essay with its basic correction, and reads how the versions differ", async () => {
  const { page, server, seeTab } = await openApp({ teacher: sampleTeacher })
  const essay = sampleEssays(server).oldBookshop
  const back = page.getByRole('main').getByRole('button', { name: '返回' })

  await page.goto(`${server.url}/pages/zw/polishContrast?answerId=${essay.id}&currentPolishDiff=1`)
  const side = (name: string) => page.getByRole('region', { name })
  await side('学生原文').getByText('感人').waitFor()
  await side('润色后').getByText('赶人').waitFor()
  // This text is only in the improved version.
  expect(await side('润色后').textContent()).not.toContain('用铅笔')
  await back.click()
  await seeTab('首页')

  await page.goto(`${server.url}/pages/zw/polishDifference`)
  await page.getByAltText('基础矫正、润色提升和习作升格的区别').waitFor()
  // naturalWidth is 0 until a picture has loaded, and stays 0 if it fails, so a missing picture
  // ends in a timeout.
  await page.waitForFunction(() => [...document.images].every((picture) => picture.naturalWidth))
  await back.click()
  await seeTab('首页')
})
