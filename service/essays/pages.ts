import type { AnswerImage } from '../../src/api/essays'
import type { Call } from '../http/router'
import { pictures } from '../pictures/background'
import type { State } from '../state'
import { newKey, typeOf, type StoredFile } from '../storage'

type Stored = Pick<State, 'storage'>

const folder = '/storage/'
const thumbnailWidth = 320

/** A stored picture as a page of an essay, with a smaller copy that is made when it is looked at. */
export function pageFrom({ storage: { files } }: Stored, key: string): AnswerImage {
  const smallKey = newKey('jpg')
  files.set(smallKey, { bytes: async () => makeThumbnail(await read(files.get(key)!)) })
  return { imgUrl: folder + key, resizeUrl: folder + smallKey }
}

/** The page behind an address that the app has sent; none when this service holds no such picture. */
export function findPage({ state, origin }: Call, address: string): AnswerImage | undefined {
  const [host, key] = address.split(folder)
  const isPicture = key && state.storage.files.has(key) && typeOf(key).startsWith('image/')
  return host === origin && isPicture ? pageFrom(state, key) : undefined
}

/** Pages are kept without the service's host, which is known only once the app has called it. */
export const withHost = ({ origin }: Pick<Call, 'origin'>, pages: AnswerImage[]) =>
  pages.map(({ imgUrl, resizeUrl }) => ({ imgUrl: origin + imgUrl, resizeUrl: origin + resizeUrl }))

async function read(file: StoredFile): Promise<Buffer> {
  if (typeof file.bytes === 'function') file.bytes = await file.bytes()
  return file.bytes
}

/** What is no picture to us may still be one to the phone. */
const makeThumbnail = (page: Buffer) => pictures.shrink(page, thumbnailWidth).catch(() => page)
