import { writeFile } from '@/platform/files'
import type { Clip, Edit } from '@/platform/pictures/edit'
import { processPictureNow } from '@/platform/pictures/workerPool'

/** The `code` of the camera's report on a photo. Anything but `taken` is a failure. */
export const PhotoCode = { taken: 0, failed: 1 } as const

interface View {
  /** All of the frame, not only what the preview shows. */
  whole?: boolean
}

/** Saves the part of the current frame that is visible in the preview, and returns its path. */
export const photograph = async (video: HTMLVideoElement, view: View = {}): Promise<string> =>
  savePhoto(await takeFrame(video, editOf(video, view)))

/** A frame to look at before it is saved or dropped, which must be soon: a camera has only a few. */
export interface HeldFrame {
  image: VideoFrame | ImageBitmap
  /** What the preview shows of it. */
  clip: Clip
  /** Returns the photo's path. */
  save(): Promise<string>
  drop(): void
}

export async function holdFrame(video: HTMLVideoElement, view: View = {}): Promise<HeldFrame> {
  const edit = editOf(video, view)
  const image = await grabFrame(video, 1000)
  return {
    image,
    clip: edit.clip,
    save: async () =>
      savePhoto(await processPictureNow(image, edit).catch(() => takeFrame(video, edit))),
    drop: () => image.close(),
  }
}

function editOf(video: HTMLVideoElement, { whole }: View) {
  const frame = { width: video.videoWidth, height: video.videoHeight }
  const box = { width: video.clientWidth, height: video.clientHeight }
  return { clip: visiblePart(frame, whole ? frame : box), quality: 95 }
}

function savePhoto(photo: Blob): Promise<string> {
  const unique = Math.random().toString(36).slice(2, 8)
  return writeFile('tmp', `IMG_${Date.now()}_${unique}.jpg`, photo)
}

/** Some frames cannot be drawn; the next one may do. */
async function takeFrame(video: HTMLVideoElement, edit: Edit, triesLeft = 5): Promise<Blob> {
  const frame = await grabFrame(video, 1000)
  try {
    return await processPictureNow(frame, edit)
  } catch (error) {
    if (triesLeft <= 1) throw error
    return takeFrame(video, edit, triesLeft - 1)
  }
}

/**
 * Rejects after `timeout` milliseconds without a frame, because an open camera may deliver none, and
 * at once when the camera has been turned off.
 */
export async function grabFrame(
  video: HTMLVideoElement,
  timeout: number,
): Promise<VideoFrame | ImageBitmap> {
  const end = performance.now() + timeout
  for (;;) {
    try {
      return currentFrame(video) ?? (await createImageBitmap(video))
    } catch {
      if (!video.srcObject || performance.now() > end) throw new Error('相机没有画面')
      await new Promise((resolve) => setTimeout(resolve, 50))
    }
  }
}

/** A VideoFrame needs no copy, whereas making a bitmap of a large frame blocks the page. */
function currentFrame(video: HTMLVideoElement) {
  if (typeof VideoFrame === 'undefined') return undefined
  const frame = new VideoFrame(video)
  // Some browsers return the frame in the sensor's orientation, not upright.
  if (frame.displayWidth === video.videoWidth && frame.displayHeight === video.videoHeight) {
    return frame
  }
  frame.close()
  return undefined
}

interface Size {
  width: number
  height: number
}

/** The centred part of the frame that is visible when the frame covers the box. */
export function visiblePart(frame: Size, box: Size): Clip {
  const scale = Math.max(box.width / frame.width, box.height / frame.height)
  const width = Math.min(frame.width, Math.round(box.width / scale))
  const height = Math.min(frame.height, Math.round(box.height / scale))
  const left = Math.floor((frame.width - width) / 2)
  const top = Math.floor((frame.height - height) / 2)
  return { left, top, width, height }
}
