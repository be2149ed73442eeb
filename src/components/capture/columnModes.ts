import type { Picture } from '@/utils/pictures/pictureList'

/** How many columns the page of an exercise book has, and who splits them: the phone or the service. */
export type ColumnMode = 'ai' | 'single' | 'double' | 'triple'

interface Columns {
  label: string
  /** What the teacher is told on choosing it. */
  hint: string
  /** The pictures that one photo makes. The service finds out by itself: then it is one at first. */
  pieces: number
}

const turnPhone = '多栏模式请旋转手机，使用横屏拍摄'

export const columnModes: Record<ColumnMode, Columns> = {
  ai: { label: 'AI分割', hint: 'AI分割：拍照后由云端自动识别切割', pieces: 1 },
  single: { label: '单栏', hint: '单栏请使用竖屏拍摄', pieces: 1 },
  double: { label: '双栏', hint: turnPhone, pieces: 2 },
  triple: { label: '三栏', hint: turnPhone, pieces: 3 },
}

/** Where the bands meet and where their middles are, as parts of the preview's longer side. */
export function columnGuides(mode: ColumnMode) {
  const { pieces } = columnModes[mode]
  const bands = pieces > 1 ? ['一', '二', '三'].slice(0, pieces) : []
  return {
    labels: bands.map((number, band) => ({ text: `分栏${number}`, at: (band + 0.5) / pieces })),
    lines: bands.slice(1).map((_, band) => (band + 1) / pieces),
  }
}

/**
 * Bands of equal size along the longer side, the first column first; pixels that are left over stay
 * out. In a tall photo the page lies on its side and is turned upright. A wide one comes from a phone
 * that turns its screen along, and is upright already.
 */
export function bandsOf({ width, height }: { width: number; height: number }, count: number) {
  const isWide = width > height
  const size = Math.floor(Math.max(width, height) / count)
  return Array.from({ length: count }, (_, band) => ({
    clip: isWide
      ? { left: band * size, top: 0, width: size, height }
      : { left: 0, top: band * size, width, height: size },
    rotate: isWide ? (0 as const) : (270 as const),
  }))
}

/** A photo carries its mode as its name, so that a photo left by a closed app is still split. */
export const modeOf = ({ name }: Pick<Picture, 'name'>): ColumnMode =>
  Object.hasOwn(columnModes, name) ? (name as ColumnMode) : 'single'

/** A photo that is still being cut counts as the pictures that it will make. */
export const countPictures = (pictures: Array<Pick<Picture, 'name'>>) =>
  pictures.reduce((sum, picture) => sum + columnModes[modeOf(picture)].pieces, 0)

/** Why no photo can be taken with so many pictures there; nothing when one can. */
export const shutterRefusal = (mode: ColumnMode, count: number, limit: number) =>
  count + columnModes[mode].pieces > limit
    ? `当前已有${count}张图片，最多只能上传${limit}张`
    : undefined

/** The same for the album; `each` is what the limit holds for, such as "每篇". */
export function albumRefusal(mode: ColumnMode, count: number, limit: number, each: string) {
  const { label, pieces } = columnModes[mode]
  const free = limit - count
  if (free <= 0) return `${each}最多只能上传${limit}张图片`
  if (pieces <= free) return undefined
  const split = `${label}模式会分割成${pieces}张图片，请先删除${pieces - free}张图片`
  return `当前已有${count}张图片，最多只能上传${limit}张，${split}`
}

/** How many pictures may be chosen in the album at once. */
export const albumLimit = (mode: ColumnMode, free: number) =>
  mode === 'ai' ? 1 : Math.floor(free / columnModes[mode].pieces)

/** What the service has made of one photo; it may have found more columns than there was room for. */
export const splitReport = (found: number, taken: number, limit: number) =>
  found > taken
    ? `AI分割出${found}张，受限最多${limit}张，已截取${taken}张`
    : `AI分割完成，共${found}张`
