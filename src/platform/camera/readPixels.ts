import { newCanvas } from '@/platform/pictures/edit'
import type { HeldFrame } from './photograph'

export type CameraFrame = Pick<HeldFrame, 'image' | 'clip'>

type Context = OffscreenCanvasRenderingContext2D | CanvasRenderingContext2D
let lastContext: Context | undefined

/** The pixels of what the preview shows of a frame, scaled to this size. */
export function readPixels({ image, clip }: CameraFrame, width: number, height: number): ImageData {
  // One canvas for all frames.
  lastContext ??= newCanvas(width, height).getContext('2d', {
    willReadFrequently: true,
  }) as Context
  const { canvas } = lastContext
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height })
  // Asked for a part of a VideoFrame, Safari draws all of it, squeezed. So the canvas cuts it off.
  lastContext.setTransform(width / clip.width, 0, 0, height / clip.height, 0, 0)
  lastContext.drawImage(image, -clip.left, -clip.top)
  return lastContext.getImageData(0, 0, width, height)
}
