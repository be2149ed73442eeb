import type { AnswerImage } from '@/api/essays/essays'
import type { Call } from '@service/core/http/router'
import { pictures } from '@service/core/pictures/background'
import type { State } from '@service/core/state'
import { addFile, readStored, storedFiles, typeOf } from '@service/core/storage'

const folder = '/storage/'
const thumbnailWidth = 320

/** Stores a picture that is made when somebody first looks at it, and gives its address. */
export const addLazyPicture = (state: State, suffix: string, make: () => Promise<Buffer>) =>
  addFile(state, { bytes: make }, suffix)

/** A stored picture as a page of a work, with a thumbnail. */
export function pageFrom(state: State, imgUrl: string): AnswerImage {
  const makeThumbnail = async () => {
    const { bytes } = (await readStored(state, imgUrl))!
    // What is no picture to us may still be one to the phone.
    return pictures.shrink(bytes, thumbnailWidth).catch(() => bytes)
  }
  return { imgUrl, resizeUrl: addLazyPicture(state, 'jpg', makeThumbnail) }
}

/** The page behind an address that the app has sent; none when this service holds no such picture. */
export function findPage({ state, origin }: Call, address: string): AnswerImage | undefined {
  const [host, key] = address.split(folder)
  const isPicture = key && storedFiles(state).has(key) && typeOf(key).startsWith('image/')
  return host === origin && isPicture ? pageFrom(state, folder + key) : undefined
}

/** Pages are kept without the service's host, which is known only once the app has called it. */
export const withHost = ({ origin }: Pick<Call, 'origin'>, pages: AnswerImage[]) =>
  pages.map(({ imgUrl, resizeUrl }) => ({ imgUrl: origin + imgUrl, resizeUrl: origin + resizeUrl }))
