import type { PickedPicture } from '@/platform/pictures'
import { suffixOf } from '@/utils/upload/suffixOf'

export const maxBytes = 10 * 1024 * 1024
export const tooLargeMessage = '图片大小不能超过 10M'

interface Limits {
  /** `size` is the work's picture limit, `taken` how many it already has. */
  size: number
  taken: number
  ext?: string[]
  /** Large pictures are accepted too. */
  anySize?: boolean
}

/** The extensions that are accepted unless a page names others. */
const usualKinds = ['png', 'jpg', 'jpeg', 'webp']

export const limitMessage = (size: number) => `最多只能上传${size}张图片`

export const overflowMessage = (size: number) => `单次最多上传${size}张图片`

/** The message when a selection is rejected as a whole; undefined when it may be added. */
export function refusalOf(
  picked: PickedPicture[],
  { size, taken, ext = usualKinds, anySize }: Limits,
): string | undefined {
  if (taken >= size) return limitMessage(size)
  const accepted = ext.map((kind) => kind.toLowerCase())
  for (const picture of picked) {
    const suffix = suffixOf(picture.path)
    if (!accepted.includes(suffix)) {
      console.error('图片格式异常:', suffix)
      return `图片只能上传${accepted.join('，')}格式`
    }
    if (picture.size > maxBytes && !anySize) return tooLargeMessage
  }
}
