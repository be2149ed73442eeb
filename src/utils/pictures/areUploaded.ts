import { toast, withLoading } from '@/platform/dialogs'
import type { Picture, PictureList } from './pictureList'

/** Waits for what these works still upload, and tries failed pictures once more. */
export const finishUploads = (lists: Array<PictureList | undefined>) =>
  withLoading('正在上传照片...', () => Promise.all(lists.map((list) => list?.finish())))

/**
 * Whether all pictures of these works are uploaded. If not, tells the teacher, and tries the failed
 * ones again. `placeOf` says which work they are in; a camera has told of each failure already.
 */
export function areUploaded(
  lists: Array<PictureList | undefined>,
  placeOf?: (index: number) => string,
): boolean {
  const has = (wanted: Picture['status']) => (list?: PictureList) =>
    list?.pictures.some(({ status }) => status === wanted)
  const failed = lists.findIndex(has('failed'))
  if (failed < 0 && !lists.some(has('uploading'))) return true
  const isNews = failed >= 0 && placeOf
  toast(isNews ? `${placeOf(failed)}有图片上传失败，正在重新上传` : '请等待所有图片上传完成')
  // All at once: after a network outage, thirty pictures may have failed.
  for (const list of lists) void list?.retryAll()
  return false
}
