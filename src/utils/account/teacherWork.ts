import { storage } from '@/platform/storage'
import { discardAllPictures } from '@/utils/pictures/pictureList'

/**
 * Storage keys that belong to the teacher who is signed in: unsent work, and lists on their way
 * from one page to another. Nobody else on this phone may find them. A key that ends with "_"
 * stands for all that begin with it.
 */
const teacherKeys = [
  'imgList',
  'imgListCamera',
  'unsentWorks',
  'questionZw',
  'questionLink',
  'questionLink_',
  'smartHomeworkFastUploadDraft',
  'smartHomeworkFastUploadImgListCamera',
  'unsentPictures_',
  'typedTexts',
  'editDraft_',
  'upload_file_wechat_pending_',
]

export function removeTeacherWork() {
  discardAllPictures()
  for (const key of storage.keys()) {
    const isTeachers = teacherKeys.some((own) =>
      own.endsWith('_') ? key.startsWith(own) : key === own,
    )
    if (isTeachers) storage.remove(key)
  }
}
