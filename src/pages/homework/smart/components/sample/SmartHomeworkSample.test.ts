/*
 * Checks how the picker switches between direct grading and a reference answer, and when it
 * changes its value. open mounts it on a test page and feeds each update back as a prop, as
 * v-model would. The tests then tap its buttons, emit what the child component or the opened page
 * would send, and compare the value. Replies of the service are stubbed, and in the second test
 * held back to set the order of events.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import { plainAnswerConfig } from '@/components/smartGrading/answerConfig'
import SmartHomeworkSample from './SmartHomeworkSample.vue'

const answer = { id: '7', name: '古诗默写' }

async function open(modelValue: object) {
  // Has to come before the mount, which provides the page on top to the picker.
  await openTestPage('/pages/homework/smart/fastUpload/regrade')
  const picker = mount(SmartHomeworkSample, {
    props: {
      modelValue,
      'onUpdate:modelValue': (value: object) => picker.setProps({ modelValue: value }),
    },
    global: { provide: { [pageKey as symbol]: topPage()! } },
  })
  const tap = (name: string) =>
    picker
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
  const marked = () => picker.get('[aria-pressed=true]').text()
  return { picker, tap, marked }
}

it('keeps its value until an answer is chosen, and leaves that for direct grading', async () => {
  stubService(() => ({ code: 200, data: { records: [answer], current: 1, pages: 1 } }))
  const config = reactive({ viewAnswerTime: 2 })
  const { picker, tap, marked } = await open(config)
  expect(marked()).toBe('直接批改')
  await tap('参考答案')
  // Another field of the config changes while no answer is chosen yet. The mark must stay on 参考答案
  // and not jump back to what the value says.
  config.viewAnswerTime = 1
  await flushPromises()
  expect([marked(), picker.emitted('onTagChange')]).toEqual(['参考答案', [['sample']]])
  expect(picker.emitted('update:modelValue')).toBeUndefined()

  await flushPromises()
  picker.getComponent({ name: 'CustomSample' }).vm.$emit('handelSelectedCustomZw', answer)
  await flushPromises()
  expect(picker.props('modelValue')).toMatchObject({ questionId: '7', questionVO: answer })
  // The list of answers was opened once and closed again by the choice.
  expect(picker.emitted('popupChange')).toEqual([[true], [false]])

  await tap('直接批改')
  expect(picker.props('modelValue')).toEqual(plainAnswerConfig())
  expect(marked()).toBe('直接批改')
})

it.each([
  ['takes over what was changed in it', undefined, '新'],
  ['does not bring it back once it was given up', '直接批改', undefined],
])('after the chosen answer was edited: %s', async (_, tapped, name) => {
  let reply = () => {}
  stubService(async () => {
    // Keeps the request open until reply is called, so that a tap can come between the save and
    // the answer.
    await new Promise<void>((resolve) => (reply = resolve))
    return { code: 200, data: { questionVO: { id: 7, name: '新' } } }
  })
  const { picker, tap } = await open({ questionVO: answer })
  await tap('前往修改内容')
  await flushPromises()
  // The page now on top is the one that the edit opened; its opener carries the event back to the
  // picker.
  topPage()!.opener.emit('saveSuccess', { name: '新' })
  if (tapped) await tap(tapped)
  reply()
  await flushPromises()
  // Once 直接批改 was tapped, the late reply must not put the answer back into the value.
  expect(picker.props('modelValue')?.questionVO?.name).toBe(name)
})
