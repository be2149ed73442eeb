import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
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
  let save!: ReturnType<typeof useQuestionSaving<'dictation'>>['save']
  mount({
    setup() {
      save = useQuestionSaving('dictation').save
      return () => null
    },
  })
  void save({} as never, '')
  await flushPromises()
  closeTopLayer()
  expect(hasLayer()).toBe(true)
  answer()
  await flushPromises()
  expect([hasLayer(), shownToast()]).toEqual([false, '题目内容有误'])
})
