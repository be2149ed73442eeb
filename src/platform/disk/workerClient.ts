import { WorkerClient } from '@/platform/workerCalls'
import * as disk from './disk'
import { FileError } from './FileError'
import type { WorkerReply, WorkerRequest } from './worker'

/* Writing or reading a photo copies megabytes; doing it in a worker keeps the page responsive. */
const worker = new WorkerClient<WorkerRequest, WorkerReply>(
  () => new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' }),
)

export async function writeBytes(...file: Parameters<typeof disk.writeBytes>): Promise<void> {
  if (!(await callWorker({ write: file }))) await disk.writeBytes(...file)
}

export async function readBytes(path: string): Promise<Blob | undefined> {
  const reply = await callWorker({ read: path })
  return reply ? reply.file : disk.readBytes(path)
}

/** Resolves to undefined when the worker is unavailable; the caller then uses the main thread. */
async function callWorker(request: WorkerRequest): Promise<WorkerReply | undefined> {
  const reply = await worker.call(request)
  if (reply?.failure) throw new FileError(reply.failure)
  return reply
}
