import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { closeTopLayer, hasLayer } from '@/platform/pages/backButton'
import { openTestPage, shownToast, stubService } from '@/testSupport'
import { useQuestionSaving } from './useQuestionSaving'

async function open(id?: string) {
  await openTestPage('/pages/index/index')
  let save = () => {}
  mount({
    setup() {
      const draft = { send: <T>(request: () => Promise<T>) => request() }
      const saving = useQuestionSaving('dictation', id, draft)
      save = () => void saving.save({ type: 'Dictation', name: '海', text: '海洋' }, '')
      return () => null
    },
  })
  return () => {
    save()
    return flushPromises()
  }
}

it('keeps the page open while it saves, so that a refusal is heard', async () => {
  let answer = () => {}
  stubService(async () => {
    await new Promise<void>((done) => (answer = done))
    return { code: 400, msg: '题目内容有误' }
  })
  const save = await open()
  await save()
  closeTopLayer()
  expect(hasLayer()).toBe(true)
  answer()
  await flushPromises()
  expect([hasLayer(), shownToast()]).toEqual([false, '题目内容有误'])
})

it.each([
  ['adds a new question', undefined, 'save'],
  ['changes the stored one', '7', 'update/7'],
])('%s, once', async (_, id, path) => {
  let isBusy = true
  const calls = stubService(() => ({ code: isBusy ? 400 : 200, data: [] }))
  const save = await open(id)
  await save()
  isBusy = false
  await save()
  await save()
  const saves = calls.filter((call) => call.path.includes('question/dictation'))
  const sent = [
    `/user/zc/question/dictation/${path}`,
    { type: 'Dictation', name: '海', text: '海洋' },
  ]
  expect(saves.map(({ path, body }) => [path, body])).toEqual([sent, sent])
})
