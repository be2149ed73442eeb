/*
 * Runs the draft of a question form in effect scopes, without a component. The first test reopens
 * one draft name to see what comes back; the second looks at what the app-wide check for unsaved
 * work makes of changes to the form.
 */
import { expect, it, onTestFinished } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { hasUnsavedWork } from '@/platform/unfinishedWork'
import { picturesOf } from '@/utils/pictures/pictureList'
import { writeDraftPictures } from '@/utils/pictures/draftPictures'
import { newPrompt } from './newPrompt'
import { ownQuestionEditor } from './promptEditors'
import type { PromptForm } from './promptForm'
import { withKind, withSubject } from './promptTabs'
import { usePromptDraft } from './usePromptDraft'

it('brings a picture back only with the draft of its form', async () => {
  let scope = effectScope()
  // Stopping the old scope before a new one uses the same name stands for closing the form and
  // opening it again.
  const open = () => {
    scope.stop()
    scope = effectScope()
    return scope.run(() => usePromptDraft<{ prompt: PromptForm }>('question_1'))!
  }
  const fresh = () => ({ prompt: newPrompt(ownQuestionEditor) })
  const first = open()
  first.form.value = await first.start(fresh())
  const url = 'old.jpg'
  writeDraftPictures('cover_question_1', [{ id: '1', status: 'success', path: '', url, name: '' }])
  first.form.value.prompt.question.name = '秋天'
  // Watchers of the form run asynchronously by default, so the new name needs a tick before the
  // form is reopened.
  await nextTick()

  const restored = await open().start(fresh())
  expect(restored.prompt.question.name).toBe('秋天')
  expect(picturesOf('cover_question_1')).toMatchObject([{ url }])
  first.clearDraft()
  await open().start(fresh())
  expect(picturesOf('cover_question_1')).toEqual([])
})

it('asks about what was written, and about no tap', async () => {
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const { form, start } = scope.run(() => usePromptDraft<{ prompt: PromptForm }>('question_2'))!
  form.value = await start({ prompt: newPrompt(ownQuestionEditor) })
  form.value.prompt = withKind(form.value.prompt, 'Short_Practice', ownQuestionEditor)
  form.value.prompt = withSubject(form.value.prompt, 'English', ownQuestionEditor)
  // workIn reads neither the kind, the subject nor this flag, and the score that the two changes
  // leave is one the app gives.
  form.value.prompt.isStandardBuiltIn = true
  expect(hasUnsavedWork()).toBe(false)
  form.value.prompt.question.writingRequest = '写一写校园'
  expect(hasUnsavedWork()).toBe(true)
})
