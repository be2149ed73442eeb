import { openLayer } from '@/platform/layers'
import { pictureInfo } from './info'

/** Lets the teacher cut and turn a picture; nothing when that is cancelled. */
export async function cropImage(path: string): Promise<string | undefined> {
  const { width, height } = await pictureInfo(path)
  return openLayer('裁剪图片', () => import('./PictureCropper.vue'), { path, width, height })
}
