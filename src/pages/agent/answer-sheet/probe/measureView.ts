import { newCanvas, type Clip } from '@/platform/pictures/edit'
import { analyzeProbeFrame } from './analyzeProbeFrame'

const width = 400

/** Measures the visible part of a camera frame, made small. */
export function measureView(image: VideoFrame | ImageBitmap, clip: Clip) {
  const height = Math.max(1, Math.round((width * clip.height) / clip.width))
  const context = newCanvas(width, height).getContext('2d', { willReadFrequently: true }) as
    | OffscreenCanvasRenderingContext2D
    | CanvasRenderingContext2D
  context.drawImage(image, clip.left, clip.top, clip.width, clip.height, 0, 0, width, height)
  return analyzeProbeFrame(context.getImageData(0, 0, width, height).data, width, height)
}
