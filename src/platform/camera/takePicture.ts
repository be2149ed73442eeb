import { openLayer } from '@/platform/layers'
import { takeWithCameraApp, type PickedPicture } from '@/platform/pictures/choose'

/** The phone's camera for one photo; nothing when the teacher closes it. */
export function takePicture(): Promise<PickedPicture | undefined> {
  // On a page without https a browser denies its camera; the phone's own app still takes photos.
  if (!navigator.mediaDevices) return takeWithCameraApp()
  return openLayer('拍照', () => import('./SystemCamera.vue'))
}
