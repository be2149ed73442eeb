import * as disk from './disk'
import { FileError } from './FileError'
import type { WorkerRequest, Reply } from './worker'

/* Writing or reading a photo copies megabytes; doing it in a worker keeps the page responsive. */
export async function writeBytes(...file: Parameters<typeof disk.writeBytes>): Promise<void> {
  if (!(await callWorker({ write: file }))) await disk.writeBytes(...file)
}

export async function readBytes(path: string): Promise<Blob | undefined> {
  const reply = await callWorker({ read: path })
  return reply ? reply.file : disk.readBytes(path)
}

let worker: Worker | undefined
let isBroken = typeof Worker === 'undefined'
const waiting = new Set<() => void>()

/** Resolves to undefined when the worker is unavailable; the caller then uses the main thread. */
async function callWorker(request: WorkerRequest): Promise<Reply | undefined> {
  if (isBroken) return undefined
  worker ??= startWorker()
  const { port1, port2 } = new MessageChannel()
  const reply = await new Promise<Reply | undefined>((resolve) => {
    const giveUp = () => resolve(undefined)
    waiting.add(giveUp)
    port1.onmessage = ({ data }: MessageEvent<Reply>) => {
      waiting.delete(giveUp)
      resolve(data)
    }
    worker!.postMessage(request, [port2])
  })
  port1.close()
  if (reply?.failure) throw new FileError(reply.failure)
  return reply
}

function startWorker() {
  const started = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' })
  started.onerror = () => {
    isBroken = true
    waiting.forEach((giveUp) => giveUp())
    waiting.clear()
  }
  return started
}
