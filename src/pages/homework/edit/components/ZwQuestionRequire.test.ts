import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import OwnQuestionSheet from '@/components/questions/pickers/OwnQuestionSheet.vue'
import { newPrompt } from '@/components/questions/promptForm/newPrompt'
import { homeworkEditor } from '@/components/questions/promptForm/promptEditors'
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
