/*
 * Holds each reply back until the test releases it, so that replies can arrive in another order
 * than their requests.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { useSubjectAnalysis } from './useSubjectAnalysis'

it('drops the reply for a subject that is no longer chosen', async () => {
  const replies = new Map<string, (reply: object) => void>()
  // The seventh part of the path is the subject's id, which keys the function that releases its
  // reply.
  stubService(({ path }) => new Promise((resolve) => replies.set(path.split('/')[6], resolve)))
  const reply = (id: string, subject: string) => {
    replies.get(id)!({ code: 200, data: { subject } })
    return flushPromises()
  }
  const { subject, analysis, isLoading, failed, choose } = useSubjectAnalysis('7')

  choose({ id: 1, subject: '语文' })
  choose({ id: 2, subject: '数学' })
  await reply('2', '数学（理）')
  // This request was overtaken by the choice of 2, so its reply must change nothing.
  await reply('1', '语文')
  expect(analysis.value).toEqual({ subject: '数学（理）' })
  expect(subject.value!.subject).toBe('数学（理）')
  expect(isLoading.value).toBe(false)

  // After a failure, no other subject's figures stay.
  choose({ id: 3, subject: '英语' })
  // The figures of 2 stay while 3 is loading.
  expect(analysis.value).toBeDefined()
  replies.get('3')!({ code: 500 })
  await flushPromises()
  expect([analysis.value, failed.value, isLoading.value]).toEqual([undefined, true, false])
})
