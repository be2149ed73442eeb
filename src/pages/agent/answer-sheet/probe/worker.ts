/*
 * Measures each camera frame off the page's thread and answers with its measures or an error text.
 */
import type { CameraFrame } from '@/platform/camera/readPixels'
import { answerCalls } from '@/platform/workerCalls'
import type { ProbeMeasures } from './analyzeProbeFrame'
import { measureView } from './measureView'

export type ProbeReply = { measures: ProbeMeasures } | { error: string }

answerCalls<CameraFrame, ProbeReply>(async (frame) => {
  try {
    return { measures: measureView(frame) }
  } catch (error) {
    return { error: String(error) }
  } finally {
    // Runs after success and failure alike, so no frame keeps its image open.
    frame.image.close()
  }
})
