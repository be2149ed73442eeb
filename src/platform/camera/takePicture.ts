import { openLayer } from '@/platform/layers'
import { takeWithCameraApp, type PickedPicture } from '@/platform/pictures/choose'

/** Opens the camera for one photo. Resolves to undefined when it is cancelled. */
export function takePicture(): Promise<PickedPicture | undefined> {
  // Without https the browser offers no camera, but the phone's camera app still works.
  if (!navigator.mediaDevices) return takeWithCameraApp()
  return openLayer('拍照', () => import('./SystemCamera.vue'))
}
