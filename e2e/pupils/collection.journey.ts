/*
 * Chooses one pupil of a class for a collection of essays, waits for the export and opens the Word
 * file in the page. A second pupil with an essay in the same homework serves as the
 * counterexample.
 */
import { expect, it } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

it('makes a collection of the essays of one pupil, and opens its file', async () => {
  const { page, server, tap, see } = await openApp({ teacher: sampleTeacher, clockSpeed: 5 })
  const { id: homeworkId, classId } = sampleEssayHomework(server).open
  const [chosen, other] = worksIn(server.state, essays, { homeworkId })
  await page.goto(`${server.url}/pages/class/zwGather/index?classId=${classId}&device=ios`)

  await page.getByRole('button', { name: '选择部分' }).first().click()
  await tap(chosen.name)
  await tap('确定')
  await page.getByRole('button', { name: `移除${chosen.name}` }).waitFor()
  await tap('生成作文集')
  await see('后台批量导出中')
  await tap('确定')

  const card = page.getByRole('article').filter({ hasText: '作文集' })
  await card.getByRole('button', { name: '下载Word' }).click()
  const file = page.frameLocator('iframe')
  await file.getByText(chosen.name).first().waitFor()
  // Checked only after the chosen pupil's name has appeared: in a file that is still loading, the
  // other name would be absent anyway.
  expect(await file.getByText(other.name).count()).toBe(0)
})
