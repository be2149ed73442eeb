/*
 * Measures camera frames in a worker where OffscreenCanvas exists, and on the page itself
 * otherwise. Both ways give the same kind of measures, so the caller needn't know which was taken.
 */
import type { HeldFrame } from '@/platform/camera/photograph'
import type { CameraFrame } from '@/platform/camera/readPixels'
import { WorkerClient } from '@/platform/workerCalls'
import type { ProbeMeasures } from './analyzeProbeFrame'
import { measureView } from './measureView'
import type { ProbeReply } from './worker'

/** Measures frames of the camera without keeping the page busy. */
export function createProbe() {
  const worker = new WorkerClient<CameraFrame, ProbeReply>(
    () => new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' }),
  )
  return {
    prepare: () => void worker.start(),
    async measure({ image, clip }: HeldFrame): Promise<ProbeMeasures> {
      const frame = { image, clip }
      const reply = typeof OffscreenCanvas === 'undefined' ? undefined : await worker.call(frame)
      // An empty reply from the worker also ends here, so the frame is still measured.
      if (!reply) return measureView(frame)
      // An error comes back as data and is thrown here to reject the caller's promise.
      if ('error' in reply) throw new Error(reply.error)
      return reply.measures
    },
    close: () => worker.stop(),
  }
}
