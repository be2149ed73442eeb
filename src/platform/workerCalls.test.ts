/*
 * Drives a `WorkerClient` with a fake worker, whose ready message and failure the tests trigger
 * themselves. They check that a call ends in a reply or in undefined, and that the client recovers
 * afterwards.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { WorkerClient } from './workerCalls'

/** Answers in capitals, stops at "crash", and never answers "wait". */
class FakeWorker {
  /**
   * The client overwrites these two handlers when it starts the worker.
   */
  onmessage = () => {}
  onerror = () => {}
  terminate() {}
  postMessage(request: string, [port]: MessagePort[]) {
    if (request === 'crash') this.onerror()
    else if (request !== 'wait') port.postMessage(request.toUpperCase())
  }
}

afterEach(() => void vi.unstubAllGlobals())

function newClient() {
  vi.stubGlobal('Worker', FakeWorker)
  const workers: FakeWorker[] = []
  const client = new WorkerClient<string, string>(() => {
    workers.push(new FakeWorker())
    return workers.at(-1) as unknown as Worker
  })
  return { client, workers }
}

it('leaves every open call to the page when the worker stops, and starts another', async () => {
  const { client, workers } = newClient()
  client.start()
  workers[0].onmessage()
  expect(await client.call('photo')).toBe('PHOTO')
  // 'wait' is posted first and still open when 'crash' stops the worker, so one failure has to
  // settle both.
  const open = ['wait', 'crash'].map((request) => client.call(request))
  expect(await Promise.all(open)).toEqual([undefined, undefined])

  // Stopping has dropped the first worker, so this call creates `workers[1]`.
  const next = client.call('next')
  workers[1].onmessage()
  expect(await next).toBe('NEXT')
})

it('does not wait for a worker that loads slowly, but uses it once it is there', async () => {
  vi.useFakeTimers()
  const { client, workers } = newClient()
  const first = client.call('first')
  await vi.advanceTimersByTimeAsync(3000)
  expect(await first).toBeUndefined()
  workers[0].onmessage()
  expect(await client.call('second')).toBe('SECOND')
})
