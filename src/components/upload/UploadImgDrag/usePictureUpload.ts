import { onScopeDispose } from 'vue'
import type { AnswerImage } from '@/api/essays/essays'
import { createQueue } from '@/platform/createQueue'
import { chooseAction, dialogs, toast } from '@/platform/dialogs'
import { removeFile } from '@/platform/files'
import {
  choosePictures,
  compressPicture,
  cropImage,
  takePicture,
  type PickedPicture,
} from '@/platform/pictures'
import { isDesktop } from '@/platform/runtime'
import { topCover } from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'
import { areUploaded } from '@/utils/pictures/areUploaded'
import { createPictureList, type Picture } from '@/utils/pictures/pictureList'
import { suffixOf } from '@/utils/upload/suffixOf'
import { uploadToOss } from '@/utils/upload/uploadToOss'
import { useBusy } from '@/utils/page/useBusy'
import { limitMessage, overflowMessage, refusalOf } from './pickRules'
import { preparePicture, unreadable, type PickSource } from './preparePicture'

/** One more way to get pictures, offered below the camera and the album. */
export interface ExtraAction {
  label: string
  /** Receives the uploader's `index`. */
  handler: (index: number) => unknown
}

/** They may change. */
export interface UploadOptions {
  size: number
  /** The accepted file extensions. */
  ext?: string[]
  /** The album gives one picture at a time. */
  isPartition?: boolean
  /** Passed to the extra actions. */
  index?: number
  draftId?: string
  keepsUploaded?: boolean
  isContinuationPhoto?: boolean
  extraActions?: ExtraAction[]
  crops?: boolean
  handleCropImg?: (path: string) => Promise<string | undefined>
  /** Replaces the usual texts; `kept` is how many of the picked pictures had room. */
  limitText?: (kept: number) => string
  /** However large, since it is compressed anyway. */
  anySize?: boolean
  /** Sees each picked picture before it is compressed. */
  inspect?: (picture: Picture) => Promise<unknown>
  /** Not a page to grade: it is sent smaller, and a toast says how its upload ended. */
  isAttachment?: boolean
}

/** Only one cropper is open at a time, even when two works are waiting for it. */
const cropQueue = createQueue()

/** Picks, crops and uploads pictures; the view decides how to show them. */
export function usePictureUpload(options: UploadOptions) {
  const user = useUserStore()
  const { run, hasLeft } = useBusy()
  let source: PickSource = '拍照'

  const list = createPictureList({
    draftId: options.draftId,
    keepsUploaded: options.keepsUploaded,
    async prepare(path, picture) {
      await options.inspect?.(picture)
      const isCropped = options.crops ?? user.isEditImg
      const cropped = isCropped ? await cropQueue(() => crop(path)) : path
      if (!cropped) return undefined
      const prepared = await preparePicture(cropped, source, compress)
      // Thirty full-size photos would exhaust the memory.
      if (cropped !== path && cropped !== prepared) void removeFile(cropped)
      return prepared
    },
    store: (path) => uploadToOss(path, 'IMG', suffixOf(path), 3),
  })
  onScopeDispose(() => list.close())

  async function compress(path: string) {
    if (options.isAttachment && isDesktop()) return path
    return compressPicture(path, { quality: options.isAttachment ? 80 : 90 })
  }

  async function crop(path: string) {
    // The cropper would open over another page: fail now, and let a tap retry it.
    if (hasLeft()) throw new Error('no page to crop on')
    return (options.handleCropImg ?? cropImage)(path)
  }

  async function choose() {
    const { extraActions = [], index = 0, size, isAttachment } = options
    if (isAttachment && freeSlots() <= 0) return toast(`最多可以上传 ${size} 张图片`)
    const extra = extraActions.map(({ label, handler }) => [label, () => handler(index)])
    const actions = { 拍照: shoot, 从相册中选取: pick, ...Object.fromEntries(extra) }
    return run(() => chooseAction(actions), unreadable)
  }

  async function pick() {
    if (isFull()) return
    source = '相册'
    // A browser's picker has no limit: request one more, to detect that it was exceeded.
    const picked = await choosePictures(options.isPartition ? 1 : freeSlots() + 1)
    if (picked.length) void add(picked)
  }

  async function shoot() {
    if (isFull()) return
    source = '拍照'
    const photo = await takePicture()
    // Another may be open by then, such as the camera of another work. This one may be in a sheet.
    const place = topCover()
    if (photo) void add([photo]).then(([shot]) => topCover() === place && shootAgain(shot))
  }

  function shootAgain(shot?: Picture) {
    // While the form is being sent, this one was the last.
    const isSending = dialogs.loading !== undefined
    const shouldContinue = options.isContinuationPhoto && source === '拍照' && !isSending
    // That one attached picture fills the list needs no word.
    const hasRoom = !options.isAttachment || freeSlots() > 0
    if (shouldContinue && !hasLeft() && hasRoom && shot?.status === 'success')
      void run(shoot, unreadable)
  }

  /** Resolves to the added pictures once each has been uploaded or has failed. */
  async function add(picked: PickedPicture[]): Promise<Picture[]> {
    const refusal = refusalOf(picked, { ...options, taken: list.pictures.length })
    if (refusal) {
      toast(refusal)
      return []
    }
    const files = fitting(picked)
    // Attachments are few enough to be sent together.
    const sent = options.isAttachment
      ? Promise.all(files.map((file) => list.add([file])))
      : list.add(files)
    const added = list.pictures.slice(-files.length)
    await sent
    if (options.isAttachment && !hasLeft()) tellResult(added)
    return added
  }

  function tellResult(added: Picture[]) {
    // Some may have been deleted meanwhile, or their cropping cancelled.
    const left = added.filter((picture) => list.pictures.includes(picture))
    const isStored = left.every(({ status }) => status === 'success')
    if (left.length) toast(isStored ? '上传成功' : '上传失败')
  }

  const freeSlots = () => options.size - list.pictures.length

  /** Shows a toast when the list is full, before a photo is taken in vain. */
  function isFull() {
    if (freeSlots() <= 0) toast(options.limitText?.(0) ?? limitMessage(options.size))
    return freeSlots() <= 0
  }

  function fitting<T>(entries: T[]): T[] {
    const room = Math.max(0, freeSlots())
    if (entries.length > room) toast(options.limitText?.(room) ?? overflowMessage(options.size))
    return entries.slice(0, room)
  }

  /** Replaces the pictures by these, which are uploaded already; those on their way stay. */
  function setData(given: AnswerImage[]) {
    const pending = list.pictures.filter(({ status }) => status === 'uploading')
    for (const picture of [...list.pictures])
      if (!pending.includes(picture)) list.remove(picture.id)
    list.addUploaded(given.map(({ imgUrl }) => imgUrl))
    const added = list.pictures.slice(pending.length)
    list.reorder([...added, ...pending].map(({ id }) => id))
  }

  return {
    list,
    choose,
    shoot: () => run(shoot, unreadable),
    pick: () => run(pick, unreadable),
    freeSlots,
    isFull,
    /** Whether nothing is left to upload; if something is, says so. */
    isComplete: () => areUploaded([list], () => ''),
    addUploaded: (urls: string[]) => list.addUploaded(fitting(urls)),
    setData,
    clearFileList: () => list.setUploaded([]),
  }
}
