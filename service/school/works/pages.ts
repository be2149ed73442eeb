import type { AnswerImage } from '@/api/essays/essays'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Call } from '@service/core/http/router'
import { pictures } from '@service/core/pictures/background'
import type { State } from '@service/core/state'
import { addFile, pathOf, readStored, storedFiles, typeOf } from '@service/core/storage'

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
export function findPage({ state, urlOf }: Call, address: string): AnswerImage | undefined {
  const key = address.split('/').at(-1)!
  const isPicture = storedFiles(state).has(key) && typeOf(key).startsWith('image/')
  return isPicture && address === urlOf(pathOf(key)) ? pageFrom(state, pathOf(key)) : undefined
}

/** A picture that the app has uploaded. */
export async function readPicture(call: Call, imgUrl: unknown): Promise<Buffer> {
  const page = findPage(call, text(imgUrl))
  const picture = page && (await readStored(call.state, page.imgUrl))
  if (!picture) throw new Refusal(400, '图片不存在，请重新上传')
  return picture.bytes
}

/** Pages are stored without the service's host, which is known only in a call. */
export const withHost = ({ urlOf }: Pick<Call, 'urlOf'>, pages: AnswerImage[]) =>
  pages.map(({ imgUrl, resizeUrl }) => ({
    imgUrl: urlOf(imgUrl),
    resizeUrl: resizeUrl && urlOf(resizeUrl),
  }))
