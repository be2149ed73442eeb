/*
 * Checks which widget a field of a form gets, and the order in which missing answers are reported.
 * Fields without a widget must never hold up the form.
 */
import { expect, it } from 'vitest'
import type { AgentFormField } from '@/api/agents/forms'
import { emptyAnswer, findMissing, widgetOf } from './formFields'

it.each<[AgentFormField, string | undefined]>([
  [{ type: 'radio' }, 'radio'],
  [{ type: 'input' }, 'input'],
  [{ type: 'input', props: { type: 'textarea' } }, 'textarea'],
  [{ type: 'input', props: { type: 'text' } }, 'input'],
  [{ type: 'upload', props: { uploadType: 'img' } }, 'upload'],
  [{ type: 'upload', props: { uploadType: 'img' } }, 'upload'],
  [{ type: 'upload' }, undefined],
  [{ type: 'date' }, undefined],
  [{}, undefined],
])('%j is filled in with: %s', (field, widget) => expect(widgetOf(field)).toBe(widget))

it('names the first missing answer, files last, and none that the form does not show', () => {
  const props = { uploadType: 'file' }
  // The upload stands first although it must be named last. The date is required but has no
  // widget, and the checkbox is optional, so neither is ever named.
  const fields = ['upload', 'date', 'input', 'radio', 'checkbox']
    .map((type) => ({ type, title: type, $required: type !== 'checkbox' && 1, props }))
    .map((field) => ({ field, answer: emptyAnswer(field) }))
  const missing = () => findMissing(fields)?.title
  expect(missing()).toBe('input')
  // Blanks count as an answer, so the search moves on to the radio.
  fields[2].answer.content = '  '
  expect(missing()).toBe('radio')
  fields[3].answer.content = '四年级'
  expect(missing()).toBe('upload')
  fields[0].answer.fileList.push({ imgUrl: 'a.jpg' })
  expect(missing()).toBeUndefined()
})
