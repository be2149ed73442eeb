/*
 * Holds back every reply of the stubbed service, so that the test decides in which order they
 * arrive. Calls and answers share their index, the order in which requests were sent, which
 * differs from the position in the list once a question is removed.
 */
import { effectScope } from 'vue'
import { expect, it, vi } from 'vitest'
import { stubService } from '@/testSupport'
import { useSceneItems } from './useSceneItems'

it('asks for a few questions at a time, and gives each reply to its own question', async () => {
  const answers: Array<(reply: unknown) => void> = []
  const calls = stubService(() => new Promise((answer) => answers.push(answer)))
  // The composable registers a dispose handler, which needs an active effect scope.
  const { items, generate, regenerate } = effectScope().run(useSceneItems)!
  const texts = () => items.value.map(({ text }) => text)

  generate(['一', '二', '三', '四 五', '六'], 'GRADE_3')
  await vi.waitFor(() => expect(calls).toHaveLength(3))
  // Removes '一' while its request is running; its late reply below must not land in another
  // question.
  items.value.splice(0, 1)
  answers[1]({ code: 200, data: { text: '第二题' } })
  await vi.waitFor(() => expect(calls).toHaveLength(4))
  expect(texts()).toEqual(['第二题', '', '', ''])
  expect(calls[3].body).toEqual({ text: '四 五', grade: 'GRADE_3' })

  // A failed one can be tried again.
  answers[2]({ code: 500, msg: '系统繁忙' })
  await vi.waitFor(() => expect(items.value[1].loading).toBe(false))
  answers[0]({ code: 200, data: { text: '已删除' } })
  answers[3]({ code: 200, data: { text: '四和五' } })
  await vi.waitFor(() => expect(calls).toHaveLength(5))
  answers[4]({ code: 200, data: { text: '第六题' } })
  // '三' failed and now stands at index 1; its new request is the sixth.
  void regenerate(items.value[1])
  await vi.waitFor(() => expect(calls).toHaveLength(6))
  answers[5]({ code: 200, data: { text: '第三题' } })
  await vi.waitFor(() => expect(texts()).toEqual(['第二题', '第三题', '四和五', '第六题']))
  expect(items.value[2].segments).toEqual([
    { text: '(四)', isWord: true },
    { text: '和', isWord: false },
    { text: '(五)', isWord: true },
  ])
})
