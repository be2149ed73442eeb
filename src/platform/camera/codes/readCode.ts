import { WorkerClient } from '@/platform/workerCalls'
import type { CameraFrame } from '@/platform/camera/readPixels'
import type { WorkerReply } from './worker'

/* Codes are read in a worker, which keeps the page responsive. */
const worker = new WorkerClient<CameraFrame, WorkerReply>(
  () => new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' }),
)

/** Loads the worker before the first frame waits for it. */
export const prepareCodeReader = () => void worker.start()

/** The text of a QR or bar code on the frame, which is then closed; empty when there is none. */
export async function readCode({ image, clip }: CameraFrame): Promise<string> {
  const request = { image, clip }
  try {
    const reply = typeof OffscreenCanvas === 'undefined' ? undefined : await worker.call(request)
    if (!reply) return await (await import('./decode')).decode(request)
    if ('error' in reply) throw new Error(reply.error)
    return reply.text
  } finally {
    image.close()
  }
}
