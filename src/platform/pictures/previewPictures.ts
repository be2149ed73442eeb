import { toast } from '@/platform/dialogs'
import { openLayer } from '@/platform/layers'

/** Shows pictures in full screen, by their paths or addresses, beginning with the one at `current`. */
export function previewPictures(pictures: string[], current = 0): void {
  openLayer('查看图片', () => import('./PictureViewer.vue'), { pictures, current }).catch(() =>
    toast('打开失败，请检查网络后重试'),
  )
}
