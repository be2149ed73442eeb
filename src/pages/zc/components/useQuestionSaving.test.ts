import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { closeTopLayer, hasLayer } from '@/platform/pages/backButton'
import { openTestPage, shownToast, stubService } from '@/testSupport'
import { useQuestionSaving } from './useQuestionSaving'

it('keeps the page open while it saves, so that a refusal is heard', async () => {
  await openTestPage('/pages/index/index')
  let answer = () => {}
  stubService(async () => {
    await new Promise<void>((done) => (answer = done))
    return { code: 400, msg: '题目内容有误' }
  })
  let save = () => {}
  mount({
    setup() {
      const draft = { form: ref({}), send: (request: (edited: object) => unknown) => request({}) }
      const saving = useQuestionSaving('dictation', undefined, draft as never)
      save = () => void saving.save((edited) => edited as never, '')
      return () => null
    },
  })
  save()
  await flushPromises()
  closeTopLayer()
  expect(hasLayer()).toBe(true)
  answer()
  await flushPromises()
  expect([hasLayer(), shownToast()]).toEqual([false, '题目内容有误'])
})
