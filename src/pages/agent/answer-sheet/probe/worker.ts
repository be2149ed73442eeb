import type { Clip } from '@/platform/pictures/edit'
import { answerCalls } from '@/platform/workerCalls'
import type { ProbeMeasures } from './analyzeProbeFrame'
import { measureView } from './measureView'

export interface ProbeRequest {
  image: VideoFrame | ImageBitmap
  clip: Clip
}

export type ProbeReply = { measures: ProbeMeasures } | { error: string }

answerCalls<ProbeRequest, ProbeReply>(async ({ image, clip }) => {
  try {
    return { measures: measureView(image, clip) }
  } catch (error) {
    return { error: String(error) }
  } finally {
    image.close()
  }
})
