import { openLayer } from '@/platform/layers'
import { pictureInfo } from './info'

/** Opens the cropper. Resolves to the cropped file's path, or to undefined when it is cancelled. */
export async function cropImage(path: string): Promise<string | undefined> {
  const { width, height } = await pictureInfo(path)
  return openLayer('裁剪图片', () => import('./PictureCropper.vue'), { path, width, height })
}
