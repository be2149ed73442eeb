/*
 * Checks that `findQuestionId` waits for a running load and shares its failure, with a stub whose
 * reply the test releases by hand.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { useLinkedQuestion } from './useLinkedQuestion'

it('holds back sheets until their question has loaded, and never drops it unseen', async () => {
  let answer: (reply: unknown) => void
  const calls = stubService(() => new Promise((done) => (answer = done)))
  const { failed, load, findQuestionId } = useLinkedQuestion('7')
  void load()
  const early = findQuestionId()
  // The request has to reach the stub first, because that is what sets `answer`.
  await flushPromises()
  answer!({ code: 200, data: null })
  await expect(early).rejects.toThrow()
  expect(failed.value).toBe(true)
  // The page now shows that the default standard applies.
  expect(await findQuestionId()).toBe('')

  // A retry clears the failure, and callers wait again instead of getting the empty id.
  void load()
  const late = findQuestionId()
  await flushPromises()
  answer!({ code: 200, data: { id: '7' } })
  expect(await late).toBe('7')
  expect(calls).toHaveLength(2)
})
