import { readPixels, type CameraFrame } from '@/platform/camera/readPixels'
import { analyzeProbeFrame } from './analyzeProbeFrame'

const width = 400

/** Measures the visible part of a camera frame, made small. */
export function measureView(frame: CameraFrame) {
  const height = Math.max(1, Math.round((width * frame.clip.height) / frame.clip.width))
  return analyzeProbeFrame(readPixels(frame, width, height).data, width, height)
}
