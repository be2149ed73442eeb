import { createQueue } from '@/platform/createQueue'
import { WorkerClient } from '@/platform/workerCalls'
import { editPicture, type Edit, type Source } from './edit'
import type { WorkerReply, WorkerRequest } from './worker'

/*
 * Pictures are processed in workers to keep the page responsive. A decoded photo takes about 50 MB,
 * so only a few are processed at a time.
 */
const concurrency = 2
const queue = createQueue(concurrency)

/** The source is read only when its job starts. */
export const processPicture = (source: () => Promise<Blob>, edit: Edit): Promise<Blob> =>
  queue(async () => processPictureNow(await source(), edit))

const newWorker = () =>
  new WorkerClient<WorkerRequest, WorkerReply>(
    () => new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' }),
  )
const idle = [newWorker()]

/** Loads a worker while there is still a network, and before the first photo waits for it. */
export const preparePictureWorker = () => void idle.at(-1)?.start()

/** Bypasses the queue, for a source already in memory such as a camera frame; it is consumed. */
export async function processPictureNow(source: Source, edit: Edit): Promise<Blob> {
  if (typeof OffscreenCanvas === 'undefined') return editPicture(source, edit)
  const worker = idle.pop() ?? newWorker()
  const reply = await worker.call({ source, edit })
  if (idle.length < concurrency) idle.push(worker)
  else worker.stop()
  if (!reply) return editPicture(source, edit)
  if (!(source instanceof Blob)) source.close()
  if ('error' in reply) throw new Error(reply.error)
  return reply.picture
}
