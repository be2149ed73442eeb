import { editPicture, type Edit, type Source } from './edit'
import type { Delivery, Order } from './worker'

/*
 * Pictures are made in a worker, so that the page answers every tap meanwhile. A decoded photo takes
 * some 50 MB: only a few are worked on at a time.
 */
const atOnce = 2
let underWay = 0
const waiting: Array<() => void> = []

/** The source is read when its turn has come. */
export async function makePicture(source: () => Promise<Blob>, edit: Edit): Promise<Blob> {
  if (underWay >= atOnce) await new Promise<void>((start) => waiting.push(start))
  else underWay += 1
  try {
    return await makeNow(await source(), edit)
  } finally {
    const next = waiting.shift()
    if (next) next()
    else underWay -= 1
  }
}

interface Waiting {
  resolve: (picture: Blob) => void
  reject: (error: Error) => void
}

const orders = new Map<number, Waiting>()
let count = 0
let worker: Worker | undefined

/** For what is in the memory anyway, such as a frame of the camera; it is handed over. */
export function makeNow(source: Source, edit: Edit): Promise<Blob> {
  if (typeof OffscreenCanvas === 'undefined') return editPicture(source, edit)
  worker ??= startWorker()
  const order: Order = { id: (count += 1), source, edit }
  worker.postMessage(order, source instanceof Blob ? [] : [source])
  return new Promise((resolve, reject) => orders.set(order.id, { resolve, reject }))
}

function startWorker() {
  const started = new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' })
  started.onmessage = ({ data: { id, picture, error } }: MessageEvent<Delivery>) => {
    const order = orders.get(id)
    orders.delete(id)
    if (picture) order?.resolve(picture)
    else order?.reject(new Error(error))
  }
  // It could not be loaded, or the phone has ended it: the next picture gets a new one.
  started.onerror = () => {
    started.terminate()
    worker = undefined
    orders.forEach((order) => order.reject(new Error('the worker for pictures has stopped')))
    orders.clear()
  }
  return started
}
