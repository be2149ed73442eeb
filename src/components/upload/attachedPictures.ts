import { reactive, toRef, toRefs, watch } from 'vue'
import { useUserStore } from '@/stores/modules/user'
import type { UploadOptions } from './UploadImgDrag/usePictureUpload'
import type { PictureList } from '@/utils/pictures/pictureList'

/** What `usePictureUpload` needs for pictures that are attached as they are, not graded. */
export const attachmentOptions = (
  props: Readonly<Pick<UploadOptions, 'size' | 'ext' | 'draftId' | 'inspect'>>,
) =>
  reactive({
    ...toRefs(props),
    crops: false,
    isAttachment: true,
    isContinuationPhoto: toRef(useUserStore(), 'isContinuationPhoto'),
  })

/** Called after each upload, but not for pictures that were already uploaded. */
export function onPictureStored({ pictures }: PictureList, told: () => void) {
  const stored = () =>
    pictures.filter(({ status, isPrepared }) => isPrepared && status === 'success').length
  watch(stored, (count, before) => count > before && told())
}
