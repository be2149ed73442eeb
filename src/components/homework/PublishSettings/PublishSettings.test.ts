/*
 * Tests the publish settings through both ways into the form: `setParams` and `getParams` on the
 * instance, and `modelValue` with its update event. Clicks change the form, and the tests read
 * back the values to send, where null means at once, no deadline or no reminder.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { publishParamsOf } from './publishParams'
import PublishSettings from './PublishSettings.vue'

const atOnce = { publishTime: null, deadline: null, remindTime: null }

it('preserves unknown settings of a stored homework', async () => {
  const form = mount(PublishSettings)
  const off = { enableHomeworkReward: false, allowResubmit: false }
  expect(form.vm.getParams()).toEqual({ ...atOnce, settings: off })

  const broadcastSettings = { times: 2 }
  // The reward setting is missing here and comes back as false, while `broadcastSettings` must
  // come back untouched.
  form.vm.setParams({ settings: { broadcastSettings, allowResubmit: true } })
  const settings = { broadcastSettings, allowResubmit: true, enableHomeworkReward: false }
  expect(form.vm.getParams()).toEqual({ ...atOnce, settings })

  // No publish time was set, so the tap brings a toast and opens no list of actions.
  await form.get('button').trigger('click')
  expect(dialogs.toast?.text).toBe('立即发布的作业不能修改发布时间')
  expect(dialogs.actions).toBeUndefined()
})

it('sets times with the switches, and no reminder without a deadline', async () => {
  vi.useFakeTimers()
  vi.setSystemTime(new Date(2026, 2, 5, 14, 37))
  const form = mount(PublishSettings)
  const [deadline, reminder] = form.findAll('[role=switch]')

  await reminder.trigger('click')
  expect(dialogs.toast?.text).toBe('请先设置提交截止时间')
  expect(form.vm.getParams()).toMatchObject(atOnce)

  // From 5 March, the deadline becomes 22:00 on the next day, and the reminder comes an hour
  // before it.
  await deadline.trigger('click')
  await reminder.trigger('click')
  expect(form.vm.getParams()).toMatchObject({
    deadline: '2026-03-06 22:00:00',
    remindTime: '2026-03-06 21:00:00',
  })

  // Switching the deadline off takes the reminder with it.
  await deadline.trigger('click')
  expect(form.vm.getParams()).toMatchObject(atOnce)

  // An hour before this deadline is 13:38, which has passed, so the reminder falls on the current
  // minute, 14:37.
  form.vm.setParams({ deadline: '2026-03-05 14:38:00' })
  await reminder.trigger('click')
  expect(dialogs.toast?.text).toBe('截止时间过近，无法设置催交时间')
  expect(form.vm.getParams().remindTime).toBe('2026-03-05 14:37:00')
})

it('follows a form that shows what a colleague has changed', async () => {
  const publish = publishParamsOf({ deadline: '2026-03-06 22:00:00' })
  const form = mount(PublishSettings, { props: { modelValue: publish } })
  // The parent replaces the value without an event from the form. The next change must build on
  // the new deadline, not on that of 6 March.
  await form.setProps({ modelValue: { ...publish, deadline: '2026-03-09 22:00:00' } })
  await form.get('[role=switch][aria-label=允许补交]').trigger('click')
  expect(form.emitted('update:modelValue')!.at(-1)).toMatchObject([
    { deadline: '2026-03-09 22:00:00', settings: { allowResubmit: true } },
  ])
})
