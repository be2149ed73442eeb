import { writeFile } from '../files'
import { makeNow } from '../pictures/workshop'

/** A photo of what the teacher sees: the part of the frame that has room in the preview. */
export async function photograph(video: HTMLVideoElement, { whole = false } = {}): Promise<string> {
  const frame = { width: video.videoWidth, height: video.videoHeight }
  const box = { width: video.clientWidth, height: video.clientHeight }
  const { left, top, width, height } = visiblePart(frame, whole ? frame : box)
  const bitmap = await createImageBitmap(video, left, top, width, height)
  const photo = await makeNow(bitmap, { quality: 95 })
  const unique = Math.random().toString(36).slice(2, 8)
  return writeFile('tmp', `IMG_${Date.now()}_${unique}.jpg`, photo)
}

interface Size {
  width: number
  height: number
}

/** The frame covers the box; what hangs over is cut off on both sides. */
export function visiblePart(frame: Size, box: Size) {
  const scale = Math.max(box.width / frame.width, box.height / frame.height)
  const width = Math.min(frame.width, Math.round(box.width / scale))
  const height = Math.min(frame.height, Math.round(box.height / scale))
  const left = Math.floor((frame.width - width) / 2)
  const top = Math.floor((frame.height - height) / 2)
  return { left, top, width, height }
}
