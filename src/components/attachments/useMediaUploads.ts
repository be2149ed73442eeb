import { computed, onScopeDispose, watch } from 'vue'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { toast } from '@/platform/dialogs'
import { createPictureList, type Picture } from '@/utils/pictures/pictureList'
import { suffixOf } from '@/utils/upload/suffixOf'
import { uploadToOss } from '@/utils/upload/uploadToOss'
import { ofType } from './attachFiles'
import { toVoice, type VoiceAttachment } from './homeworkVoice'

export interface MediaRow extends VoiceAttachment {
  /** While it isn't uploaded. */
  upload?: Picture
}

interface Options {
  type: 'AUDIO' | 'VIDEO'
  /** With it, what isn't uploaded yet survives a closed app. */
  draftId?: string
  /** Shown after the first try. */
  stored: string
  failed: string
  /** The uploaded attachments, whose owner adds and removes them. */
  files: () => AttachFile[]
  add: (file: AttachFile) => void
  remove: (url: string) => void
}

/** The recordings or videos of an editor. One whose upload has failed stays, and can be retried. */
export function useMediaUploads({ type, draftId, stored, failed, files, ...owner }: Options) {
  const list = createPictureList({
    draftId,
    store: (path, upload) =>
      uploadToOss(path, type, suffixOf(path) || 'mp4', 1, (percent) => {
        upload.progress = `${percent}%`
      }),
  })

  let hasLeft = false
  onScopeDispose(() => {
    hasLeft = true
    list.close()
  })

  /** An uploaded file keeps the id of its row, so that a voice plays on. */
  const rowIds = new Map<string, string>()
  const isUploaded = ({ status }: Picture) => status === 'success'
  const rows = computed<MediaRow[]>(() => [
    ...ofType(files(), type).map((file) => ({
      ...toVoice(file),
      id: rowIds.get(file.url) ?? file.url,
    })),
    ...list.pictures.flatMap((upload) => {
      const { id, name, path, duration = 0 } = upload
      return isUploaded(upload) ? [] : { id, name, url: '', localUrl: path, duration, upload }
    }),
  ])

  /** They stay in the list: a draft that was saved before the upload ended finds them there. */
  function handOver() {
    for (const { id, url, name, duration } of list.pictures.filter(isUploaded)) {
      if (rowIds.has(url)) continue
      rowIds.set(url, id)
      if (files().every((file) => file.url !== url)) owner.add({ type, url, name, duration })
    }
  }
  // Some may have been uploaded while the page was closed.
  watch(() => list.pictures.filter(isUploaded).length, handOver, { immediate: true, flush: 'sync' })

  return {
    rows,
    retry: (id: string) => list.retry(id),
    remove({ id, upload, url }: MediaRow) {
      list.remove(id)
      if (!upload) owner.remove(url)
    },
    finish: () => list.finish(),
    async add(file: Pick<Picture, 'path' | 'name' | 'duration'>) {
      const sent = list.add([file])
      const upload = list.pictures.at(-1)!
      await sent
      if (hasLeft) return
      // It may have been deleted meanwhile.
      if (rowIds.has(upload.url)) toast(stored)
      else if (list.pictures.includes(upload) && upload.status === 'failed') toast(failed)
    },
  }
}
