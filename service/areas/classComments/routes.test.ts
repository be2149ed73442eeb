// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { minute } from '@service/core/clock'
import { startTestService } from '@service/testing'
import { writtenComments } from './routes'

const { server, call, colleague } = await startTestService()

it('publishes what a chat has written; parents read it over the next minutes', async () => {
  const request = { chatId: writtenComments, templateId: '1' }
  // The same chat id fails for the colleague, because the comments are looked up through a class
  // that the caller created.
  expect((await colleague('POST', '/user/comment/publish', request)).code).toBe(1002)
  const { data: id } = await call('POST', '/user/comment/publish', request)

  const readers = async () => {
    const { data } = await call('GET', `/user/comment/readList/${id}`)
    return [data.unreadList.length, data.readList.length]
  }
  expect(await readers()).toEqual([42, 0])
  const later = server.clock.now() + 10 * minute
  vi.spyOn(server.clock, 'now').mockReturnValue(later)
  // After ten minutes the pupils at indexes 0 to 9 are due, but 4 and 9 never read, which leaves 8
  // readers and 34 of the 42 unread.
  expect(await readers()).toEqual([34, 8])
  const { data } = await call('POST', `/user/comment/remind/${id}`)
  expect(data.successCount + data.skipCount).toBe(34)
  expect(data.successCount).toBeGreaterThan(0)
})
