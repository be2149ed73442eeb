/*
 * Checks where the teacher lands after a class is lost, depending on the page beneath its
 * settings, and that the notice is shown there.
 */
import { expect, it } from 'vitest'
import { openPage } from '@/platform/pages'
import { topRoute } from '@/platform/pages/stack'
import { openTestPage, shownToast } from '@/testSupport'
import { returnToClasses } from './returnToClasses'

// `undefined` stands for settings opened directly, with no page beneath to go back to.
it.each([
  ['/pages/class/classManage/index', 'pages/class/classManage/index'],
  ['/pages/homework/detail/index?homeworkId=7', 'pages/class/index'],
  [undefined, 'pages/class/index'],
] as const)('from %s, a dissolved class leads to %s', async (opener, expected) => {
  const settings = '/pages/class/classAdmin/index?classId=1'
  await openTestPage(opener ?? settings)
  if (opener) await openPage(settings)
  await returnToClasses('删除成功', true)
  expect([topRoute(), shownToast()]).toEqual([expected, '删除成功'])
})
