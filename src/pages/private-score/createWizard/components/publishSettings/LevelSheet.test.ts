/*
 * Mounts the level sheet for one pupil and follows which subjects make it open the standard sheet,
 * and in which order.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { addSubject, newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import LevelSheet from './LevelSheet.vue'
import StandardSheet from './StandardSheet.vue'

it('asks for the standard of each new level subject that has more than its full score', async () => {
  const form = newSheetForm()
  addSubject(form, '英语')
  const row = newRow({ studentId: null, name: '王小明', studentNo: '' }, form)
  // Only more than the full score counts: 数学 with exactly 100 is switched without a question,
  // while 101.5 and 120 each need one.
  form.rows = [{ ...row, scores: { 语文: 101.5, 数学: 100, 英语: 120 } }]
  const sheet = mount(LevelSheet, { props: { show: true, modelValue: form } })
  const switchLevels = (name: string) => sheet.get(`[aria-label=${name}]`).trigger('click')
  const standard = () => sheet.findComponent(StandardSheet)

  await switchLevels('数学-分数切换为等级')
  expect(standard().exists()).toBe(false)
  await switchLevels('全部切换')
  const asked: string[] = []
  // Closing the question for one subject brings up the next, so the loop ends once nothing is left
  // to ask.
  while (standard().props('show')) {
    expect(standard().text()).toContain('有成绩高于满分')
    asked.push(standard().props('modelValue').name)
    await standard().setValue(false, 'show')
  }
  expect(asked).toEqual(['语文', '英语'])
  await switchLevels('全部切换')
  expect(standard().props('show')).toBe(false)
})
