import { answerCalls } from '@/platform/workerCalls'
import type { CameraFrame } from '@/platform/camera/readPixels'
import { decode, loadReader } from './decode'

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
