import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import OwnQuestionSheet from '@/components/questions/pickers/OwnQuestionSheet.vue'
import UnitQuestionSheet from '@/components/questions/pickers/UnitQuestionSheet.vue'
import { newPrompt } from '@/components/questions/promptForm/newPrompt'
import { homeworkEditor } from '@/components/questions/promptForm/promptEditors'
import PromptTabs from '@/components/questions/promptForm/PromptTabs.vue'
import { dialogs } from '@/platform/dialogs'
import { openTestPage } from '@/testSupport'
import ZwQuestionRequire from './ZwQuestionRequire.vue'

it.each([
  [{ grade: 'GRADE_5' }, false],
  [{ writingRequest: '写一个场面' }, true],
])('with %o, another question asks before it takes the place: %s', async (changes, asks) => {
  await openTestPage('/pages/homework/edit/index')
  const opened = newPrompt(homeworkEditor)
  const modelValue = { ...opened, question: { ...opened.question, ...changes } }
  const card = mount(ZwQuestionRequire, {
    props: {
      modelValue,
      opened,
      'onUpdate:modelValue': (form) => card.setProps({ modelValue: form }),
    },
    global: { stubs: { UnitQuestionSheet: true, OwnQuestionSheet: true } },
  })
  for (const name of ['秋游', '春游']) {
    card.getComponent(OwnQuestionSheet).vm.$emit('choose', { id: '9', name })
    await flushPromises()
  }
  expect(dialogs.modals.splice(0).length > 0).toBe(asks)
})

it.each([true, false])("the textbooks' questions open at the present one: %s", (isOfficial) => {
  const open = vi.fn()
  const { question, ...opened } = newPrompt(homeworkEditor)
  const modelValue = { ...opened, question: { ...question, id: '9', isOfficial } }
  const UnitQuestionSheet = { render: () => null, methods: { open } }
  const card = mount(ZwQuestionRequire, {
    props: { modelValue, opened: modelValue },
    global: { stubs: { UnitQuestionSheet, OwnQuestionSheet: true } },
  })
  card.getComponent(PromptTabs).vm.$emit('chooseUnit')
  expect(open.mock.lastCall![0]).toEqual(
    isOfficial ? expect.objectContaining({ id: '9' }) : undefined,
  )
})

it.each([
  ['写一封信', false],
  ['给奶奶写一封信', true],
])('a textbook text asks before it replaces the saved %s: %s', async (saved, asks) => {
  const { question, ...rest } = newPrompt(homeworkEditor)
  const official = { ...question, id: '9', isOfficial: true, writingRequest: '写一封信' }
  const opened = { ...rest, question: { ...official, writingRequest: saved } }
  const card = mount(ZwQuestionRequire, {
    props: { modelValue: opened, opened },
    global: { stubs: { UnitQuestionSheet: true, OwnQuestionSheet: true } },
  })
  card.getComponent(UnitQuestionSheet).vm.$emit('choose', official)
  await flushPromises()
  expect(dialogs.modals.splice(0).length > 0).toBe(asks)
})
