import { expect, it } from 'vitest'
import { allHomework } from '@service/school/homework/homework'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('publishes once, although the reply gets lost: the teacher finds it in her list', async () => {
  const { page, server, tap, see, allowErrors } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  allowErrors(/scanHomework\/create/)
  await tap('发布')
  await tap('扫码作业')
  await page.getByRole('checkbox', { name: sampleClasses(server).sunflowers.name }).click()
  await page.getByRole('textbox', { name: '请输入作业名称' }).fill('朗读第五课')
  server.faults.add({ path: '/scanHomework/create', kind: 'cut', times: 1 })
  await tap('发布作业')
  await see('可能已经发布成功，请先到作业列表查看，以免重复发布')
  await tap('知道啦')
  await page.goBack()
  await page.getByRole('article').filter({ hasText: '朗读第五课' }).waitFor()
  expect(allHomework(server.state).filter(({ name }) => name === '朗读第五课')).toHaveLength(1)
})
