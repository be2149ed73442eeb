import type { HeldFrame } from '@/platform/camera/photograph'
import { WorkerClient } from '@/platform/workerCalls'
import type { ProbeMeasures } from './analyzeProbeFrame'
import { measureView } from './measureView'
import type { ProbeReply, ProbeRequest } from './worker'

/** Measures frames of the camera without keeping the page busy. */
export function createProbe() {
  const worker = new WorkerClient<ProbeRequest, ProbeReply>(
    () => new Worker(new URL('./worker.ts', import.meta.url), { type: 'module' }),
  )
  return {
    prepare: () => void worker.start(),
    async measure({ image, clip }: HeldFrame): Promise<ProbeMeasures> {
      if (typeof OffscreenCanvas === 'undefined') return measureView(image, clip)
      const reply = await worker.call({ image, clip })
      if (!reply) return measureView(image, clip)
      if ('error' in reply) throw new Error(reply.error)
      return reply.measures
    },
    close: () => worker.stop(),
  }
}
