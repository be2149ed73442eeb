import { reactive, shallowReactive } from 'vue'
import { createQueue } from '@/platform/createQueue'
import { onAppShow } from '@/platform/appEvents'
import { copyFile } from '@/platform/files'
import { onNetworkChange } from '@/platform/network'
import { generateLocalId } from '@/utils/lists/localId'
import { keep, readKept, removeAllDrafts, removeDrafts, removeFiles } from './keptPictures'

/** One page of a pupil's work on its way to storage; found by its id, wherever it is moved. */
export interface Picture {
  id: string
  status: 'uploading' | 'failed' | 'success'
  /** The local file; empty once the picture is stored. */
  path: string
  /** The address, once the picture is stored. */
  url: string
  name: string
  /** Cropped and compressed already: only the sending is left. */
  isPrepared?: boolean
  /** The copy of the file that survives a closed app. */
  draft?: string
}

interface UploadPipeline {
  /** Crops and compresses. Gives the file to send, or nothing when the teacher dropped the picture. */
  prepare?: (path: string) => Promise<string | undefined>
  /** Sends the file and gives its address. */
  store: (path: string) => Promise<string>
}

interface Options extends UploadPipeline {
  /**
   * The id of the work: its pictures then outlive a closed app until they are stored. One view at a
   * time: a camera over an upload page keeps under `cameraId(work._id)`, and `movePictures` hands on
   * what it left.
   */
  keepAs?: string
}

/** Sixty photos must not share one slow line. */
const uploadQueue = createQueue(3)

/** Every list that is on the screen or still sending. */
const lists = shallowReactive(new Set<PictureList>())

/** What every uploader and every camera shows. A work that is still being sent has one list only. */
export function createPictureList(options: Options): PictureList {
  const { keepAs } = options
  const list = (keepAs && listOf(keepAs)) || new PictureList(keepAs)
  lists.add(list)
  list.open(options)
  return list
}

export class PictureList {
  readonly pictures: Picture[]
  private pipeline!: UploadPipeline
  private readonly pipelineOverrides = new Map<string, Partial<UploadPipeline>>()
  private isOpen = false

  constructor(public workId?: string) {
    this.pictures = reactive(workId ? readKept(workId) : [])
    for (const picture of this.pictures) if (!picture.url) picture.status = 'failed'
  }

  open(pipeline: UploadPipeline) {
    this.pipeline = pipeline
    this.isOpen = true
    void this.retryAll()
  }

  /** The view is gone. A work that is kept goes on being sent. */
  close() {
    this.isOpen = false
    if (!this.workId) removeFiles(this.pictures.splice(0))
    this.changed()
  }

  /** They show at once and are sent one after the other. Never rejects. */
  async add(files: Array<{ path: string; name?: string }>, own?: Partial<UploadPipeline>) {
    const ids = files.map(({ path, name = '' }) => {
      const id = generateLocalId()
      if (own) this.pipelineOverrides.set(id, own)
      this.pictures.push({ id, status: 'uploading', path, url: '', name })
      return id
    })
    // Before anything else, all the photos are safe.
    const drafts = ids.map((id) => this.saveDraft(id))
    for (const [place, id] of ids.entries()) {
      await drafts[place]
      await this.send(id)
    }
  }

  addStored(urls: string[]) {
    for (const url of urls) {
      this.pictures.push({ id: generateLocalId(), status: 'success', path: '', url, name: '' })
    }
    this.changed()
  }

  /** In place of all that is there. */
  setStored(urls: string[]) {
    removeFiles(this.pictures.splice(0))
    this.addStored(urls)
  }

  remove(id: string) {
    const place = this.pictures.findIndex((picture) => picture.id === id)
    if (place >= 0) removeFiles(this.pictures.splice(place, 1))
    this.changed()
  }

  /** A picture that came meanwhile stays where it is; the others change places among themselves. */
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

  /** Nothing when the picture was deleted, or its work sent or given up. */
  private find(id: string) {
    return lists.has(this) ? this.pictures.find((picture) => picture.id === id) : undefined
  }

  private async send(id: string) {
    const picture = this.find(id)
    if (!picture) return
    const { prepare, store } = { ...this.pipeline, ...this.pipelineOverrides.get(id) }
    picture.status = 'uploading'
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
    } finally {
      // What was deleted meanwhile may have left a file that was made for it.
      if (!this.find(id)) removeFiles([picture])
      this.changed()
    }
  }

  private async saveDraft(id: string) {
    const picture = this.find(id)
    if (!this.workId || !picture) return
    // On a full disk there is no copy, but the picture can still be sent.
    const draft = await copyFile(picture.path, 'drafts').catch(() => undefined)
    if (!draft) return
    if (!this.find(id)) return removeDrafts([{ ...picture, draft }])
    removeDrafts([picture])
    picture.draft = draft
    this.changed()
  }

  private changed() {
    if (!lists.has(this)) return
    // An open view hands on what is stored; without one, the whole list waits here.
    const needsDraft = !this.isOpen || this.pictures.some(({ status }) => status !== 'success')
    if (this.workId) keep(this.workId, needsDraft ? this.pictures : [])
    // Those that still wait for their turn count too: a second list would send them again.
    const isSending = this.pictures.some(({ status }) => status === 'uploading')
    if (!this.isOpen && !isSending) lists.delete(this)
  }
}

const listOf = (workId: string) => [...lists].find((list) => list.workId === workId)

/** What a work holds besides its stored pictures: on the screen, on its way, or left by a closed app. */
export const picturesOf = (workId: string): Picture[] =>
  listOf(workId)?.pictures ?? readKept(workId)

/** At least one, and all of them stored. */
export const isComplete = (pictures: Picture[]) =>
  pictures.length > 0 && pictures.every(({ status }) => status === 'success')

/** As the service takes them, in the order on the screen. */
export const storedPictures = (pictures: Picture[]) =>
  pictures.filter(({ status }) => status === 'success').map(({ url }) => ({ imgUrl: url }))

export const cameraId = (workId: string) => `camera_${workId}`

/** The pictures of one id become those of another. */
export function movePictures(from: string, to: string) {
  const list = listOf(from)
  const pictures = picturesOf(from)
  if (list) list.workId = to
  keep(from, [])
  keep(to, pictures)
}

/** The works were sent or given up. */
export function forgetPictures(workIds: string[]) {
  for (const workId of workIds) {
    const pictures = picturesOf(workId)
    const list = listOf(workId)
    if (list) lists.delete(list)
    removeFiles(pictures)
    keep(workId, [])
  }
}

export function forgetAllPictures() {
  lists.clear()
  void removeAllDrafts()
}

/** Of all works on the screen, or of some. */
export function retryPictures(workIds?: string[]) {
  for (const list of lists) {
    if (!workIds || workIds.includes(list.workId ?? '')) void list.retryAll()
  }
}

onNetworkChange(({ isConnected }) => isConnected && retryPictures())
// The phone cuts the connections of an app in the background.
onAppShow(() => retryPictures())
