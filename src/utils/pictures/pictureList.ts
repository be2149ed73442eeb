import { reactive, shallowReactive, watch } from 'vue'
import { createQueue } from '@/platform/createQueue'
import { onAppShow } from '@/platform/appEvents'
import { warnOfLostDrafts } from '@/platform/drafts'
import { copyFile, type FileError } from '@/platform/files'
import { onNetworkChange } from '@/platform/network'
import { generateLocalId } from '@/utils/lists/localId'
import {
  writeDraftPictures,
  readDraftPictures,
  removeAllDrafts,
  removeDrafts,
  removeFiles,
} from './draftPictures'

/** One page of a pupil's work and its upload state. Look it up by id: its position can change. */
export interface Picture {
  id: string
  status: 'uploading' | 'failed' | 'success'
  /** The local file; empty once the picture is uploaded. */
  path: string
  /** The remote URL, once the picture is uploaded. */
  url: string
  name: string
  /** Whole seconds, of a recording. */
  duration?: number
  /** Shown instead of the usual text while the picture is being uploaded. */
  progress?: string
  /** Already cropped and compressed; a retry only uploads it. */
  isPrepared?: boolean
  /** The copy of the file that survives a closed app. */
  draft?: string
}

interface UploadPipeline {
  /** Crops and compresses. Returns the file to upload, or undefined when the teacher cancels. */
  prepare?: (path: string) => Promise<string | undefined>
  /** Uploads the file and returns its URL. */
  store: (path: string) => Promise<string>
}

interface Options extends UploadPipeline {
  /**
   * The work's id. With it, pictures survive a closed app until they are uploaded. Only one view
   * may use an id at a time: a camera on top of an upload page uses `cameraId(work._id)`, and
   * `movePictures` transfers its pictures.
   */
  draftId?: string
  /** Uploaded pictures survive a closed app too, for a view that saves their URLs nowhere else. */
  keepsUploaded?: boolean
}

/** Limits parallel uploads, so that sixty photos do not compete for a slow network. */
const uploadQueue = createQueue(3)

/** Every list that is on the screen or still uploading. */
const lists = shallowReactive(new Set<PictureList>())

/**
 * The picture list behind every uploader and camera; recordings and videos wait in one too. Reuses
 * the work's list if it is still active.
 */
export function createPictureList(options: Options): PictureList {
  const { draftId } = options
  const list = (draftId && listOf(draftId)) || new PictureList(draftId)
  lists.add(list)
  list.open(options)
  return list
}

export class PictureList {
  readonly pictures: Picture[]
  private pipeline!: UploadPipeline
  private readonly pipelineOverrides = new Map<string, Partial<UploadPipeline>>()
  private isOpen = false
  private keepsUploaded = false

  constructor(public workId?: string) {
    this.pictures = reactive(workId ? readDraftPictures(workId) : [])
    for (const picture of this.pictures) if (!picture.url) picture.status = 'failed'
  }

  open({ keepsUploaded = false, ...pipeline }: Options) {
    this.pipeline = pipeline
    this.keepsUploaded = keepsUploaded
    this.isOpen = true
    void this.retryAll()
  }

  /** Called when the view unmounts. A list with a work id continues to upload. */
  close() {
    this.isOpen = false
    if (!this.workId) removeFiles(this.pictures.splice(0))
    this.changed()
  }

  /** Shows the pictures at once and uploads them in order. Never rejects. */
  async add(
    files: Array<Pick<Picture, 'path' | 'duration'> & { name?: string }>,
    overrides?: Partial<UploadPipeline>,
  ): Promise<void> {
    // A photo may still be on its way from the camera when the session ends and the view closes.
    if (this.workId && !this.isOpen && !lists.has(this)) {
      const successor = listOf(this.workId)
      if (successor) return successor.add(files, overrides)
      lists.add(this)
    }
    const ids = files.map(({ path, name = '', duration }) => {
      const id = generateLocalId()
      if (overrides) this.pipelineOverrides.set(id, overrides)
      this.pictures.push({ id, status: 'uploading', path, url: '', name, duration })
      return id
    })
    // Save all drafts before uploading, so that closing the app loses no photo.
    const drafts = ids.map((id) => this.saveDraft(id))
    for (const [index, id] of ids.entries()) {
      await drafts[index]
      await this.send(id)
    }
  }

  addUploaded(urls: string[]) {
    for (const url of urls) {
      this.pictures.push({ id: generateLocalId(), status: 'success', path: '', url, name: '' })
    }
    this.changed()
  }

  /** Replaces all pictures. */
  setUploaded(urls: string[]) {
    removeFiles(this.pictures.splice(0))
    this.addUploaded(urls)
  }

  remove(id: string) {
    const index = this.pictures.findIndex((picture) => picture.id === id)
    if (index >= 0) removeFiles(this.pictures.splice(index, 1))
    this.changed()
  }

  /** Reorders the given pictures among themselves; one added during the drag keeps its position. */
  reorder(ids: string[]) {
    const wanted = ids.flatMap((id) => this.find(id) ?? [])
    const next = this.pictures.map((old) => (ids.includes(old.id) ? wanted.shift()! : old))
    this.pictures.splice(0, this.pictures.length, ...next)
    this.changed()
  }

  async retry(id: string) {
    if (this.find(id)?.status === 'failed') await this.send(id)
  }

  async retryAll() {
    const failed = this.pictures.filter(({ status }) => status === 'failed')
    for (const picture of failed) picture.status = 'uploading'
    for (const { id } of failed) await this.send(id)
  }

  /** Waits for running uploads and tries failed ones again. Resolves to whether all are stored. */
  async finish(): Promise<boolean> {
    await this.settled()
    await this.retryAll()
    await this.settled()
    return this.pictures.every(({ status }) => status === 'success')
  }

  /** Resolves once nothing is being uploaded. */
  private settled(): Promise<void> {
    const isSending = () => this.pictures.some(({ status }) => status === 'uploading')
    return new Promise((resolve) => {
      if (isSending()) watch(isSending, () => resolve(), { once: true })
      else resolve()
    })
  }

  /** Undefined when the picture was deleted, or its work was submitted or discarded. */
  private find(id: string) {
    return lists.has(this) ? this.pictures.find((picture) => picture.id === id) : undefined
  }

  private async send(id: string) {
    const picture = this.find(id)
    if (!picture) return
    const { prepare, store } = { ...this.pipeline, ...this.pipelineOverrides.get(id) }
    picture.status = 'uploading'
    const connections = reconnections
    try {
      if (prepare && !picture.isPrepared) {
        const prepared = await prepare(picture.path)
        if (!prepared) return this.remove(id)
        picture.path = prepared
        await this.saveDraft(id)
        picture.isPrepared = true
        this.changed()
      }
      picture.url = await uploadQueue(async () => (this.find(id) ? store(picture.path) : ''))
      picture.status = 'success'
      removeFiles([picture])
      picture.path = ''
      delete picture.draft
    } catch (error) {
      console.warn('A picture was not stored:', error)
      picture.status = 'failed'
      // The phone came back while this one was still failing: it would miss the retry of the others.
      if (reconnections > connections) await this.send(id)
    } finally {
      // A picture deleted during the upload may have left a prepared file behind.
      if (!this.find(id)) removeFiles([picture])
      this.changed()
    }
  }

  private async saveDraft(id: string) {
    const picture = this.find(id)
    if (!this.workId || !picture) return
    // On a full disk there is no draft, but the picture can still be uploaded.
    const draft = await copyFile(picture.path, 'drafts').catch(({ reason }: FileError) => {
      if (reason !== 'missing') warnOfLostDrafts()
    })
    if (!draft) return
    if (!this.find(id)) return removeDrafts([{ ...picture, draft }])
    removeDrafts([picture])
    picture.draft = draft
    this.changed()
  }

  private changed() {
    if (!lists.has(this)) return
    // Most open views save the uploaded URLs; without one, the whole list stays in the draft.
    const needsDraft =
      !this.isOpen || this.keepsUploaded || this.pictures.some(({ status }) => status !== 'success')
    if (this.workId) writeDraftPictures(this.workId, needsDraft ? this.pictures : [])
    // Queued pictures count too: a second list for this work would upload them again.
    const isSending = this.pictures.some(({ status }) => status === 'uploading')
    if (!this.isOpen && !isSending) lists.delete(this)
  }
}

const listOf = (workId: string) => [...lists].find((list) => list.workId === workId)

/** A work's pictures: from its active list, or else from the draft left by a closed app. */
export const picturesOf = (workId: string): Picture[] =>
  listOf(workId)?.pictures ?? readDraftPictures(workId)

/** There is at least one picture, and all are uploaded. */
export const isComplete = (pictures: Picture[]) =>
  pictures.length > 0 && pictures.every(({ status }) => status === 'success')

/** The uploaded pictures in the service's format, in display order. */
export const uploadedPictures = (pictures: Picture[]) =>
  pictures.filter(({ status }) => status === 'success').map(({ url }) => ({ imgUrl: url }))

export const cameraId = (workId: string) => `camera_${workId}`

/** Transfers the pictures from one work id to another. */
export function movePictures(from: string, to: string) {
  const list = listOf(from)
  const pictures = picturesOf(from)
  if (list) list.workId = to
  writeDraftPictures(from, [])
  writeDraftPictures(to, pictures)
}

/** Without its work, a closed list takes no more photos. */
function drop(list: PictureList) {
  lists.delete(list)
  list.workId = undefined
}

/** Deletes the pictures and drafts of works that were submitted or discarded. */
export function discardPictures(workIds: string[]) {
  for (const workId of workIds) {
    const pictures = picturesOf(workId)
    const list = listOf(workId)
    if (list) drop(list)
    removeFiles(pictures)
    writeDraftPictures(workId, [])
  }
}

export function discardAllPictures() {
  lists.forEach(drop)
  void removeAllDrafts()
}

/** Retries the failed uploads of the given works, or of all active lists. */
export function retryPictures(workIds?: string[]) {
  for (const list of lists) {
    if (!workIds || workIds.includes(list.workId ?? '')) void list.retryAll()
  }
}

let reconnections = 0
onNetworkChange(({ isConnected }) => {
  if (!isConnected) return
  reconnections += 1
  retryPictures()
})
// The phone cuts the connections of an app in the background.
onAppShow(() => retryPictures())
