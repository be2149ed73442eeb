import { answerCalls } from '@/platform/workerCalls'
import { decode, loadReader, type CameraFrame } from './decode'

export type WorkerReply = { text: string } | { error: string }

// Ahead of the first frame. That one tries again if it fails.
loadReader().catch(() => {})

answerCalls<CameraFrame, WorkerReply>(async (request) => {
  try {
    return { text: await decode(request) }
  } catch (error) {
    return { error: String(error) }
  } finally {
    request.image.close()
  }
})
