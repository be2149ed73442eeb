/*
 * Mounts the question card of the homework editor with its question sheets stubbed, and checks
 * when a chosen question may take the place of the present one without asking. The tests emit the
 * events that a sheet or the tabs would emit. Where several choices follow each other, the updated
 * form is written back into the props, so that the second choice meets what the first one left.
 * Whether the card asked is read from dialogs.modals, which splice(0) empties in the same step, so
 * that no modal is carried over into the next case.
 */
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

// A changed grade is given up silently, but a typed writing request is worth a question.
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
  // In the first case neither pick may ask, so a question just taken from the sheet must not count
  // as the teacher's own text.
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
  // The card calls open on the sheet's instance, so the stub has to offer that method; the spy
  // keeps the argument.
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

const own = '给奶奶写一封信'
it.each([
  { saved: '写一封信', picks: ['写一封信'], asks: false },
  { saved: own, picks: ['写一封信'], asks: true },
  // The sheet gives back what was typed, where it doesn't list the present question.
  { saved: '写一封信', typed: own, picks: [own], asks: false },
  { saved: '写一封信', typed: own, picks: [own, '写一个人'], asks: true },
])('a textbook question asks before an own text is lost: %o', async (words) => {
  // Without typed, the form is as it was when it was opened.
  const { saved, typed = saved, picks, asks } = words
  const { question, ...rest } = newPrompt(homeworkEditor)
  const official = { ...question, id: '9', isOfficial: true }
  const formWith = (writingRequest: string) => ({
    ...rest,
    question: { ...official, writingRequest },
  })
  const card = mount(ZwQuestionRequire, {
    props: {
      modelValue: formWith(typed),
      opened: formWith(saved),
      'onUpdate:modelValue': (form) => card.setProps({ modelValue: form }),
    },
    global: { stubs: { UnitQuestionSheet: true, OwnQuestionSheet: true } },
  })
  for (const [index, writingRequest] of picks.entries()) {
    // The first pick has the id of the present question, the second another one. In the last case
    // 9 only gives back the typed text, and then 8 would replace it, which has to ask.
    const id = ['9', '8'][index]
    card.getComponent(UnitQuestionSheet).vm.$emit('choose', { ...official, id, writingRequest })
    await flushPromises()
  }
  expect(dialogs.modals.splice(0).length > 0).toBe(asks)
})
