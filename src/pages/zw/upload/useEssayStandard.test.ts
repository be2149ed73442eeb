/*
 * Checks which standard essays are graded by when a page begins with the last one used, with a
 * question, or with unsent essays. The tests start a standard, let the stubbed service answer, and
 * await `whenRead` before looking at the outcome. `isGradedHere` is checked apart, as it decides
 * from its arguments alone.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { StandardType } from '@/api/questions/standardType'
import { generalStandard } from '@/components/questions/standard'
import { dialogs } from '@/platform/dialogs'
import { storedValues, stubService } from '@/testSupport'
import { isGradedHere, useEssayStandard } from './useEssayStandard'

// Some tests expect no toast, so one left by an earlier test must not remain.
beforeEach(() => (dialogs.toast = undefined))

/**
 * Not of the general type, so starting with it also reads question 7 again.
 */
const last = { ...generalStandard(), id: '7', type: StandardType.ownQuestion, score: 40 }

// A changed question brings its new score of 50, and a failed reading leaves the stored copy with
// 40. For a deleted one the general standard takes over, with an empty id.
it.each([
  { what: 'was changed', reply: { code: 200, data: { ...last, score: 50 } }, id: '7', score: 50 },
  { what: 'cannot be read', reply: { code: 500 }, id: '7', score: 40 },
  { what: 'is deleted', reply: { code: 1002 }, id: '', score: 30 },
])('begins with the last standard, whose question $what', async ({ reply, id, score }) => {
  storedValues.set('questionLink', last)
  stubService(() => reply)
  const { quesInfo, startWithLast, whenRead } = useEssayStandard()
  startWithLast()
  // The stored copy is shown at once, before the service has answered.
  expect(quesInfo.value).toEqual(last)
  await whenRead()
  expect(quesInfo.value).toMatchObject({ id, score })
})

// Both starts fail alike with 500. Starting with the question leaves the general standard in
// place, which must be told, while the copy already has id 7 and can be used silently.
it.each([
  { start: 'with a question', told: '作文题目加载失败，请重新选择批改标准' },
  { start: 'with its copy', told: undefined },
])('tells that the question cannot be read, when it begins $start: $told', async ({ told }) => {
  storedValues.set('questionLink', last)
  stubService(() => ({ code: 500 }))
  const { startWithLast, startWithQuestion, whenRead } = useEssayStandard()
  if (told) startWithQuestion('7', StandardType.ownQuestion)
  else startWithLast()
  await whenRead()
  expect(dialogs.toast?.text).toBe(told)
})

// In the first row `openedFor` is not '9', so question 9 is read and replaces 7. In the second it
// is, so the chosen 7 is merely read again and stays.
it.each([
  { left: { quesInfo: last, openedFor: undefined }, id: '9', what: 'for the last question' },
  { left: { quesInfo: last, openedFor: '9' }, id: '7', what: 'for this one, which she replaced' },
])('essays that were begun $what are graded by $id', async ({ left, id }) => {
  stubService(({ path }) => ({ code: 200, data: { ...last, id: path.split('/').at(-1) } }))
  const { form, quesInfo, startWithQuestion, whenRead } = useEssayStandard()
  form.value = { zwType: 'Chinese', ...left }
  startWithQuestion('9', StandardType.ownQuestion)
  await whenRead()
  expect([quesInfo.value.id, form.value.openedFor]).toEqual([id, '9'])
})

// Either the current question or the one the essays were begun for may match the page's '9'.
// Essays with neither fit too, but an `openedFor` of '7' with no current question does not.
it.each([
  { begun: 'without a question', id: '', openedFor: undefined, page: {}, fits: true },
  { begun: 'for this question', id: '9', openedFor: undefined, page: {}, fits: true },
  { begun: 'here, and given another question', id: '7', openedFor: '9', page: {}, fits: true },
  { begun: 'for another question', id: '7', openedFor: '7', page: {}, fits: false },
  { begun: 'for another one, and given none', id: '', openedFor: '7', page: {}, fits: false },
  { begun: 'in another language', id: '', openedFor: '', page: { zwType: 'English' }, fits: false },
])('essays that were begun $begun are offered: $fits', ({ id, openedFor, page, fits }) => {
  const left = { zwType: 'Chinese' as const, quesInfo: { ...last, id }, openedFor }
  expect(isGradedHere(left, { questionId: '9', ...page })).toBe(fits)
  expect(isGradedHere(left, {})).toBe(true)
  // The question bank may not know the language.
  expect(isGradedHere(left, { zwType: '' })).toBe(true)
})

it('leaves a standard that the teacher chooses before the question has loaded', async () => {
  let answer!: (reply: unknown) => void
  stubService(() => new Promise((resolve) => (answer = resolve)))
  const { quesInfo, startWithQuestion, whenRead } = useEssayStandard()
  startWithQuestion('7', StandardType.ownQuestion)
  // Lets the request reach the stub, which sets `answer`.
  await flushPromises()
  // The reading compares the standard with the object it saw at its start. A new object means that
  // a choice was made meanwhile, so the late reply for 7 is dropped.
  quesInfo.value = { ...last, id: '8' }
  answer({ code: 200, data: last })
  await whenRead()
  expect(quesInfo.value.id).toBe('8')
})
