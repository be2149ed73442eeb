/*
 * Holds the service's answers back to show that the second document waits for the first, even when
 * that one fails.
 */
import { expect, it, vi } from 'vitest'
import { stubService } from '@/testSupport'
import { convertFileToImages } from './convertFileToImages'

it('converts one document at a time, and goes on after one that fails', async () => {
  const answers: Array<(reply: unknown) => void> = []
  const calls = stubService(() => new Promise((answer) => answers.push(answer)))
  const first = convertFileToImages('one.pdf')
  const second = convertFileToImages('two.pdf')
  // The queue starts a job asynchronously, hence the wait. Both conversions are asked for by now,
  // yet only one call has gone out.
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  answers[0]({ code: 500, msg: 'not readable' })
  await expect(first).rejects.toMatchObject({ msg: 'not readable' })

  await vi.waitFor(() => expect(calls).toHaveLength(2))
  answers[1]({ code: 200, data: ['1.jpg', '2.jpg'] })
  expect(await second).toEqual(['1.jpg', '2.jpg'])
  expect(calls.map(({ body }) => body)).toEqual([{ fileUrl: 'one.pdf' }, { fileUrl: 'two.pdf' }])
})
