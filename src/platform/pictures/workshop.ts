import { createQueue } from '@/platform/createQueue'
import { editPicture, type Edit, type Source } from './edit'
import type { Delivery, Order } from './worker'

/*
 * Pictures are made in workers, so that the page answers every tap meanwhile. A decoded photo takes
 * some 50 MB: only a few are worked on at a time.
 */
const atOnce = 2
const queue = createQueue(atOnce)

/** The source is read when its turn has come. */
export const makePicture = (source: () => Promise<Blob>, edit: Edit): Promise<Blob> =>
  queue(async () => makeNow(await source(), edit))

const idle: Worker[] = []

/** For what is in the memory anyway, such as a frame of the camera; it is handed over. */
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
    // It could not be loaded, or the phone has ended it.
    worker.onerror = () => {
      worker.terminate()
      reject(new Error('the worker for pictures has stopped'))
    }
    const order: Order = { source, edit }
    worker.postMessage(order, source instanceof Blob ? [] : [source])
  })
}
