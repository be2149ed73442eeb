/*
 * Runs the wrapper around a stubbed sender and checks both what the caller gets and what reaches
 * monitoring; with fake timers, the reported duration is exact.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { RequestError } from '@/platform/http'
import { monitor } from '@/platform/monitor'
import { uploadInterceptor } from './uploadInterceptor'

const sent = vi.fn()
/**
 * The reports expected below hold this address without its query, which carries the signature.
 */
const options = { url: 'https://oss.example/form?signature=s', file: new Blob() }
const answered = (status: number, body: string) =>
  uploadInterceptor(async () => ({ status, headers: {}, body }))(options)

beforeEach(() => {
  sent.mockClear()
  vi.spyOn(monitor, 'sendException').mockImplementation(sent)
  vi.useFakeTimers()
})

it('passes a success through and reports nothing', async () => {
  await expect(answered(204, '')).resolves.toMatchObject({ status: 204 })
  expect(sent).not.toHaveBeenCalled()
})

it('rejects on any other status', async () => {
  // Longer than the 500 characters that are reported; the caller still gets all 2000.
  const data = 'x'.repeat(2000)
  const errMsg = 'uploadFile:fail statusCode 403'
  await expect(answered(403, data)).rejects.toMatchObject({ errMsg, statusCode: 403, data })
  const message = `https://oss.example/form 耗时0ms ${errMsg} ${'x'.repeat(500)}`
  expect(sent).toHaveBeenCalledWith({ name: 'UploadFileError', message })
})

it('reports a network error and rethrows it', async () => {
  const error = new RequestError('uploadFile:fail timeout')
  const upload = uploadInterceptor(async () => {
    // Moves the clock while the request runs, so the report says 60000 ms.
    vi.advanceTimersByTime(60_000)
    throw error
  })
  await expect(upload(options)).rejects.toBe(error)
  expect(sent.mock.calls[0][0].message).toContain(' 耗时60000ms uploadFile:fail timeout')
})
