import { createQueue } from '@/platform/createQueue'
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

const idle: Worker[] = []

/** Bypasses the queue, for a source already in memory such as a camera frame; it is consumed. */
export function processPictureNow(source: Source, edit: Edit): Promise<Blob> {
  if (typeof OffscreenCanvas === 'undefined') return editPicture(source, edit)
  const worker =
    idle.pop() ?? new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' })
  return new Promise((resolve, reject) => {
    worker.onmessage = ({ data }: MessageEvent<WorkerReply>) => {
      if (idle.length < concurrency) idle.push(worker)
      else worker.terminate()
      if ('picture' in data) resolve(data.picture)
      else reject(new Error(data.error))
    }
    // The worker failed to load, or the phone killed it.
    worker.onerror = () => {
      worker.terminate()
      reject(new Error('the worker for pictures has stopped'))
    }
    const request: WorkerRequest = { source, edit }
    worker.postMessage(request, source instanceof Blob ? [] : [source])
  })
}
