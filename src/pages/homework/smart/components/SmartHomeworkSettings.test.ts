/*
 * Drives the settings card as a teacher would, by its switches and rows, and looks at the form,
 * the card's text and the dialogs. open mounts the card on a fresh reactive form and unfolds it
 * first. The clock is fixed before each test, since the dates that the card proposes depend on it.
 */
import { mount } from '@vue/test-utils'
import { reactive } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { newSettings } from '@/components/smartGrading/publishing/smartHomeworkForm'
import SmartHomeworkSettings from './SmartHomeworkSettings.vue'

beforeEach(() => {
  vi.useFakeTimers()
  // Months count from 0, so this is Friday, 7 March 2025. The expected deadline is the next day at
  // 22:00, and the reminder an hour before it.
  vi.setSystemTime(new Date(2025, 2, 7, 9, 45, 20))
})

async function open(props: Partial<InstanceType<typeof SmartHomeworkSettings>['$props']> = {}) {
  const form = reactive(newSettings())
  const card = mount(SmartHomeworkSettings, {
    props: { modelValue: form, viewAnswerTime: 2, ...props },
  })
  await card.get('.more').trigger('click')
  const toggle = (name: string) => card.get(`[role=switch][aria-label=${name}]`).trigger('click')
  const tapRow = (name: string) =>
    card
      .findAll('button')
      .find((button) => button.text().startsWith(name))!
      .trigger('click')
  return { form, card, toggle, tapRow }
}

it('has a reminder only with a deadline', async () => {
  const { form, card, toggle } = await open()
  await toggle('系统催交时间')
  expect(dialogs.toast?.text).toBe('请先设置提交截止时间')
  expect(form.reminderEnabled).toBe(false)

  await toggle('提交截止时间')
  await toggle('系统催交时间')
  expect(card.text()).toContain('2025-03-08(周六) 22:00:00')
  expect(card.text()).toContain('03/08周六 21时00分')

  // Turning the deadline off must take the reminder with it, or the form would differ from a new
  // one.
  await toggle('提交截止时间')
  expect(form).toEqual(newSettings())
})

it('says why a publish time can’t change, and lets a scheduled one change', async () => {
  const published = await open({ stored: { publishTime: null, publishStatus: 'Published' } })
  await published.tapRow('发布时间')
  expect(dialogs.toast?.text).toBe('立即发布的作业不可修改发布时间')
  expect(dialogs.actions).toBeUndefined()

  const publishTime = '2025-03-09 08:00:00'
  const scheduled = await open({ stored: { publishTime, publishStatus: 'Un_Publish' } })
  void scheduled.tapRow('发布时间')
  expect(dialogs.actions?.items).toEqual(['立即发布', '定时发布'])
  // Closes the sheet without a choice, so that it is not left open.
  dialogs.actions?.answer(undefined)
})

it('speaks as the page of free stacks does', async () => {
  const { card, toggle, tapRow } = await open({ isFreeUpload: true })
  expect(card.text()).not.toContain('错题集')
  await toggle('系统催交时间')
  expect(dialogs.toast?.text).toBe('请先开启提交截止时间')
  // The row and its switch refuse with different texts while there is no deadline.
  await tapRow('系统催交时间')
  expect(dialogs.toast?.text).toBe('提交截止时间过近，无法设置催交时间')
  await toggle('提交截止时间')
  await tapRow('系统催交时间')
  expect(dialogs.toast?.text).toBe('请先开启系统催交')
  // The weekday is written 星期六 here, where the other page has 周六.
  expect(card.text()).toContain('2025-03-08(星期六) 22:00:00')
})
