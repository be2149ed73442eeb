import { createQueue } from '@/platform/createQueue'
import { editPicture, type Edit, type Source } from './edit'
import type { Delivery, Order } from './worker'

/*
 * Pictures are processed in workers to keep the page responsive. A decoded photo takes about 50 MB,
 * so only a few are processed at a time.
 */
const atOnce = 2
const queue = createQueue(atOnce)

/** The source is read only when its job starts. */
export const makePicture = (source: () => Promise<Blob>, edit: Edit): Promise<Blob> =>
  queue(async () => makeNow(await source(), edit))

const idle: Worker[] = []

/** Bypasses the queue, for a source already in memory such as a camera frame; it is consumed. */
export function makeNow(source: Source, edit: Edit): Promise<Blob> {
  if (typeof OffscreenCanvas === 'undefined') return editPicture(source, edit)
  const worker =
    idle.pop() ?? new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' })
  return new Promise((resolve, reject) => {
    worker.onmessage = ({ data }: MessageEvent<Delivery>) => {
      if (idle.length < atOnce) idle.push(worker)
      else worker.terminate()
      if ('picture' in data) resolve(data.picture)
      else reject(new Error(data.error))
    }
    // The worker failed to load, or the phone killed it.
    worker.onerror = () => {
      worker.terminate()
      reject(new Error('the worker for pictures has stopped'))
    }
    const order: Order = { source, edit }
    worker.postMessage(order, source instanceof Blob ? [] : [source])
  })
}
