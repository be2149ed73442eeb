import { reactive, shallowReactive, watch } from 'vue'
import { failureMessage } from '@/api/failure'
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

/** How many columns a photographed page has; with 'ai' the service detects and splits them. */
export type ColumnMode = 'ai' | 'single' | 'double' | 'triple'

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
  /** The camera splits the photo into these columns. */
  columns?: ColumnMode
  /** Shown instead of the usual text while the picture is being uploaded. */
  progress?: string
  /** Why the upload has failed, in the service's words; empty when there are none. */
  failure?: string
  /** Already cropped, cut and compressed; a retry only uploads it. */
  isPrepared?: boolean
  /** The copy of the file that survives a closed app. */
  draft?: string
}

/** What either step returns takes the picture's place: one, or several when it was split. */
interface UploadPipeline {
  /** Crops and compresses. Returns the files to upload, or undefined when the teacher cancels. */
  prepare?: (path: string, picture: Picture) => Promise<string | string[] | undefined>
  /** Uploads the file and returns its URL. */
  store: (path: string, picture: Picture) => Promise<string | string[]>
  /** Called at each failure of a picture that is still in the list. */
  failed?: (picture: Picture) => void
}

interface Options extends UploadPipeline {
  /**
   * Names the list. With it, pictures survive a closed app until they are uploaded. The view that
   * was opened last says how they are uploaded.
   */
  draftId?: string
  /** Uploaded pictures survive a closed app too, for a view that saves their URLs nowhere else. */
  keepsUploaded?: boolean
}

/** Limits parallel uploads, so that sixty photos do not compete for a slow network. */
const uploadQueue = createQueue(3)

/** A work has one list until it is sent or discarded; a list without a work ends with its view. */
const lists = shallowReactive(new Set<PictureList>())

/** The picture list behind every uploader and camera; recordings and videos wait in one too. */
export function createPictureList(options: Options): PictureList {
  const { draftId } = options
  const list = (draftId && listOf(draftId)) || new PictureList(draftId)
  lists.add(list)
  list.open(options)
  return list
}

export class PictureList {
  readonly pictures: Picture[] = reactive([])
  private pipeline!: UploadPipeline
  /** The open views: the next one may open before the last one has closed. */
  private views = 0
  private keepsUploaded = false

  constructor(public workId?: string) {}

  open({ keepsUploaded = false, ...pipeline }: Options) {
    if (this.workId && !this.isActive()) this.restore(this.workId)
    this.pipeline = pipeline
    this.keepsUploaded = keepsUploaded
    this.views += 1
    void this.retryAll()
  }

  private restore(workId: string) {
    this.pictures.splice(0, this.pictures.length, ...readDraftPictures(workId))
    for (const picture of this.pictures) if (!picture.url) picture.status = 'failed'
  }

  /** Called when the view unmounts. A work's list continues to upload. */
  close() {
    this.views -= 1
    if (this.workId) return this.changed()
    removeFiles(this.pictures.splice(0))
    lists.delete(this)
  }

  /** The work was sent or discarded. What is uploaded is shown until the view closes. */
  discard() {
    lists.delete(this)
    this.workId = undefined
    for (const { id, url } of [...this.pictures]) if (!url) this.remove(id)
  }

  /** Shown or uploading. When it is neither, its draft counts, which another window may change. */
  isActive = () => this.views > 0 || this.isSending()

  private isSending = () => this.pictures.some(({ status }) => status === 'uploading')

  /** Shows the pictures at once and uploads them in order. Never rejects. */
  async add(
    files: Array<Pick<Picture, 'path' | 'duration' | 'columns'> & { name?: string }>,
  ): Promise<void> {
    // A photo may still be on its way from the camera when the view closes: without a work, it goes.
    if (!this.workId && !this.views) return removeFiles(files)
    const ids = files.map(({ path, name = '', duration, columns }) => {
      const id = generateLocalId()
      this.pictures.push({ id, status: 'uploading', path, url: '', name, duration, columns })
      return id
    })
    // Save all drafts before uploading, so that closing the app loses no photo.
    const drafts = ids.map((id) => this.saveDraft(id))
    // Another view may open meanwhile: only this one knows how its photos are split.
    const { pipeline } = this
    for (const [index, id] of ids.entries()) {
      await drafts[index]
      await this.send(id, pipeline)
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
    return new Promise((resolve) => {
      if (this.isSending()) watch(this.isSending, () => resolve(), { once: true })
      else resolve()
    })
  }

  /** Undefined when the picture was deleted, or its work was sent or discarded. */
  private find(id: string) {
    return this.pictures.find((picture) => picture.id === id)
  }

  private async send(id: string, pipeline = this.pipeline): Promise<void> {
    const picture = this.find(id)
    if (!picture) return
    const { prepare, store, failed } = pipeline
    picture.status = 'uploading'
    delete picture.progress
    delete picture.failure
    const connections = reconnections
    try {
      if (prepare && !picture.isPrepared) {
        const prepared = await prepare(picture.path, picture)
        if (!prepared) return this.remove(id)
        const parts = await this.replaceFile(picture, [prepared].flat())
        for (const part of parts) await this.send(part.id, pipeline)
        return
      }
      const stored = await uploadQueue(async () =>
        this.find(id) ? store(picture.path, picture) : '',
      )
      const [url, ...others] = [stored].flat()
      removeFiles([picture])
      // The status comes last, since a view may take the URL as soon as it changes.
      Object.assign(picture, { url, path: '', draft: undefined, status: 'success' })
      this.insertAfter(
        picture,
        others.map((other) => ({ ...picture, id: generateLocalId(), url: other })),
      )
    } catch (error) {
      console.warn('A picture was not stored:', error)
      Object.assign(picture, { failure: failureMessage(error, ''), status: 'failed' })
      if (this.find(id)) failed?.(picture)
      // The phone came back while this one was still failing: it would miss the retry of the others.
      if (reconnections > connections) await this.send(id)
    } finally {
      // A picture deleted during the upload may have left a prepared file behind.
      if (!this.find(id)) removeFiles([picture])
      this.changed()
    }
  }

  /** Puts the prepared files in the photo's place, once all of them would survive a closed app. */
  private async replaceFile(picture: Picture, paths: string[]): Promise<Picture[]> {
    const { path: oldPath, draft: oldDraft } = picture
    const drafts = await Promise.all(
      paths.map((path) => (path === oldPath ? oldDraft : this.copyToDrafts(path))),
    )
    const [first, ...others] = paths.map((path, place) => ({
      ...picture,
      id: place ? generateLocalId() : picture.id,
      path,
      draft: drafts[place],
      isPrepared: true,
    }))
    // On a full disk, the photo's own draft remains.
    first.draft ??= oldDraft
    Object.assign(picture, first)
    this.insertAfter(picture, others)
    const path = first.path === oldPath ? '' : oldPath
    const draft = first.draft === oldDraft ? '' : oldDraft
    removeFiles([{ ...picture, path, draft }])
    this.changed()
    return [first, ...others]
  }

  private insertAfter(picture: Picture, added: Picture[]) {
    if (this.find(picture.id)) this.pictures.splice(this.pictures.indexOf(picture) + 1, 0, ...added)
    else removeFiles(added)
  }

  private async saveDraft(id: string) {
    const picture = this.find(id)
    const draft = picture && (await this.copyToDrafts(picture.path))
    if (!draft) return
    if (!this.find(id)) return removeDrafts([{ ...picture, draft }])
    picture.draft = draft
    this.changed()
  }

  /** On a full disk there is no draft, but the picture can still be uploaded. */
  private async copyToDrafts(path: string): Promise<string | undefined> {
    if (!this.workId) return undefined
    return copyFile(path, 'drafts').catch(({ reason }: FileError) => {
      if (reason !== 'missing') warnOfLostDrafts()
      return undefined
    })
  }

  /** Stores what has to survive a closed app. */
  private changed() {
    if (!this.workId) return
    // Most open views save the uploaded URLs; without one, the whole list stays in the draft.
    const needsDraft =
      !this.views || this.keepsUploaded || this.pictures.some(({ status }) => status !== 'success')
    writeDraftPictures(this.workId, needsDraft ? this.pictures : [])
  }
}

/** Undefined until a view has shown the work. */
export const listOf = (workId: string) => [...lists].find((list) => list.workId === workId)

/** A work's pictures: from its active list, or else from the draft that a view or the app has left. */
export function picturesOf(workId: string): Picture[] {
  const list = listOf(workId)
  return list?.isActive() ? list.pictures : readDraftPictures(workId)
}

/** There is at least one picture, and all are uploaded. */
export const canBeSent = (pictures: Picture[]) =>
  pictures.length > 0 && pictures.every(({ status }) => status === 'success')

/** The uploaded pictures in the service's format, in display order. */
export const uploadedPictures = (pictures: Picture[]) =>
  pictures.filter(({ status }) => status === 'success').map(({ url }) => ({ imgUrl: url }))

/** Deletes the pictures and drafts of works that were submitted or discarded. */
export function discardPictures(workIds: string[]) {
  for (const workId of workIds) {
    removeFiles(picturesOf(workId))
    listOf(workId)?.discard()
    writeDraftPictures(workId, [])
  }
}

export function discardAllPictures() {
  lists.forEach((list) => list.discard())
  void removeAllDrafts()
}

function retryPictures() {
  for (const list of lists) if (list.isActive()) void list.retryAll()
}

let reconnections = 0
onNetworkChange(({ isConnected }) => {
  if (!isConnected) return
  reconnections += 1
  retryPictures()
})
// The phone cuts the connections of an app in the background.
onAppShow(retryPictures)
