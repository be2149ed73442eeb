import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { dialogs, type ModalAnswer } from '@/platform/dialogs'
import { closeTopLayer, hasLayer } from '@/platform/pages/backButton'
import { openTestPage, shownToast, stubService } from '@/testSupport'
import { useQuestionSaving } from './useQuestionSaving'

async function open(id?: string, isChanged = true) {
  await openTestPage('/pages/index/index')
  let save = () => {}
  mount({
    setup() {
      const draft = {
        form: ref({ id, text: '海洋' }),
        isChanged: () => isChanged,
        addTo() {},
        send: (request: (edited: object) => unknown) => request(draft.form.value),
      }
      const saving = useQuestionSaving('dictation', id, draft as never)
      save = () => void saving.save((edited) => edited as never, '')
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

const path = '/user/zc/question/dictation'
const added = [`${path}/save`, { text: '海洋' }]
const changed = [`${path}/update/7`, { id: '7', text: '海洋' }]

it.each<[string, { isChanged?: boolean; homework?: object[]; answer?: ModalAnswer }, unknown[]]>([
  ['changes what no class has', { homework: [] }, changed],
  ['asks nothing without a change', { isChanged: false }, changed],
  ['leaves homework its words', { answer: 'confirmed' }, added],
  ['changes homework on demand', { answer: 'refused' }, changed],
  ['saves nothing undecided', { answer: 'dismissed' }, []],
])('%s', async (_, { isChanged, homework = [{ id: '5' }], answer }, sent) => {
  let isBusy = true
  const calls = stubService(({ path }) => {
    if (path.includes('question/dictation')) return { code: isBusy ? 400 : 200 }
    return {
      code: 200,
      data: path.includes('listByZcQuestion') ? homework : [{ id: 1 }, { id: 2 }],
    }
  })
  const save = await open('7', isChanged)
  await save()
  expect(dialogs.modals).toHaveLength(answer ? 1 : 0)
  dialogs.modals[0]?.answer(answer!)
  await flushPromises()

  // The next try doesn't ask again.
  isBusy = false
  if (sent.length) await save()
  expect(dialogs.modals).toEqual([])
  const saves = calls.filter((call) => call.path.includes('question/dictation'))
  expect(saves.map(({ path, body }) => [path, body])).toEqual(sent.length ? [sent, sent] : [])
})
