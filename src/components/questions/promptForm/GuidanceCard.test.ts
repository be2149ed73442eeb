/*
 * Clicks through the sample essay of the guidance card with a queue of service replies. `write`
 * presses the last button, answers the dialog if one is expected, and returns the essay that the
 * form then holds.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import GuidanceCard from './GuidanceCard.vue'
import { newPrompt } from './newPrompt'
import { ownQuestionEditor } from './promptEditors'

it('has an essay written over another one only when the teacher agrees', async () => {
  // Taken in order, one for each request, so a click that wrongly sent a request would shift the
  // later results.
  const replies: unknown[] = ['第一篇', undefined, '第二篇']
  const calls = stubService(() => ({ code: 200, data: replies.shift() }))
  const form = reactive(newPrompt(ownQuestionEditor))
  const card = mount(GuidanceCard, { props: { modelValue: form } })
  await card.get('button').trigger('click')
  const write = async (answer?: 'confirmed' | 'dismissed') => {
    await card.findAll('button').at(-1)!.trigger('click')
    if (answer) dialogs.modals[0].answer(answer)
    await flushPromises()
    return form.question.sampleEssay
  }

  // Without a name or a task nothing is requested, and 第一篇 stays in the queue.
  expect(await write()).toBe('')
  expect(dialogs.toast?.text).toBe('请先填写题目名称或写作要求')
  form.question.name = '春天'
  expect(await write()).toBe('第一篇')
  expect(calls).toMatchObject([
    { body: { name: '春天', wordNum: 300, wordNumMax: null, score: 30 } },
  ])

  expect(await write('dismissed')).toBe('第一篇')
  // Dismissing the dialog sends nothing, so the empty reply is left for the next click.
  expect(calls).toHaveLength(1)
  // An empty reply is a failure.
  expect(await write('confirmed')).toBe('第一篇')
  expect(dialogs.toast?.text).toBe('范文生成失败，请稍后重试')
  expect(await write('confirmed')).toBe('第二篇')
})
