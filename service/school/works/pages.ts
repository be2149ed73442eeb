import type { AnswerImage } from '@/api/essays/essays'
import type { Call } from '@service/core/http/router'
import { pictures } from '@service/core/pictures/background'
import type { State } from '@service/core/state'
import { addFile, readStored, storedFiles, typeOf } from '@service/core/storage'

const folder = '/storage/'
const thumbnailWidth = 320

/** Stores a picture that is drawn at the first request, and returns its address. */
export const addLazyPicture = (state: State, suffix: string, make: () => Promise<Buffer>) =>
  addFile(state, { bytes: make }, suffix)

/** A stored picture as a page of a work, with a thumbnail. */
export function pageFrom(state: State, imgUrl: string): AnswerImage {
  const makeThumbnail = async () => {
    const { bytes } = (await readStored(state, imgUrl))!
    // The phone may support a format that the drawing library can't decode.
    return pictures.shrink(bytes, thumbnailWidth).catch(() => bytes)
  }
  return { imgUrl, resizeUrl: addLazyPicture(state, 'jpg', makeThumbnail) }
}

/** The page at an address that the app sent; undefined unless it is a picture stored here. */
export function findPage({ state, origin }: Call, address: string): AnswerImage | undefined {
  const [host, key] = address.split(folder)
  const isPicture = key && storedFiles(state).has(key) && typeOf(key).startsWith('image/')
  return host === origin && isPicture ? pageFrom(state, folder + key) : undefined
}

/** Pages are stored without the service's host, which is known only in a call. */
export const withHost = ({ origin }: Pick<Call, 'origin'>, pages: AnswerImage[]) =>
  pages.map(({ imgUrl, resizeUrl }) => ({ imgUrl: origin + imgUrl, resizeUrl: origin + resizeUrl }))
