import type { ColumnMode, Picture } from '@/utils/pictures/pictureList'

interface Columns {
  label: string
  /** The toast shown when the mode is chosen. */
  hint: string
  /** How many pictures one photo becomes. 1 for 'ai', whose count is known only later. */
  pieces: number
  /** Shown on a photo until it is uploaded or split. */
  progress: string
  /** The toast when a photo cannot be split, or a whole one not be uploaded. */
  failure: string
}

const turnPhone = '多栏模式请旋转手机，使用横屏拍摄'

const cut = { hint: turnPhone, progress: '正在处理图片...', failure: '图片处理失败' }

export const columnModes: Record<ColumnMode, Columns> = {
  ai: {
    label: 'AI分割',
    hint: 'AI分割：拍照后由云端自动识别切割',
    pieces: 1,
    progress: '正在上传图片...',
    failure: 'AI分割失败，请重试',
  },
  single: {
    label: '单栏',
    hint: '单栏请使用竖屏拍摄',
    pieces: 1,
    progress: '上传中',
    failure: '上传失败，请重试',
  },
  double: { label: '双栏', pieces: 2, ...cut },
  triple: { label: '三栏', pieces: 3, ...cut },
}

/** Positions of the dividing lines and labels, as fractions of the preview's longer side. */
export function columnGuides(mode: ColumnMode) {
  const { pieces } = columnModes[mode]
  const bands = pieces > 1 ? ['一', '二', '三'].slice(0, pieces) : []
  return {
    labels: bands.map((number, band) => ({ text: `分栏${number}`, at: (band + 0.5) / pieces })),
    lines: bands.slice(1).map((_, band) => (band + 1) / pieces),
  }
}

/**
 * Equal bands along the photo's longer side, first column first; leftover pixels are dropped. In a
 * portrait photo the page lies sideways, so its bands are rotated; a landscape photo is already
 * upright.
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

type Photo = Pick<Picture, 'columns' | 'isPrepared'>

/** How the photo is still to be split. Once it is cut, each band is a whole picture. */
export const modeOf = ({ columns = 'single', isPrepared }: Photo): ColumnMode =>
  isPrepared && columns !== 'ai' ? 'single' : columns

/** A photo that is not cut yet counts as the number of pictures that it will become. */
export const countPictures = (pictures: Photo[]) =>
  pictures.reduce((sum, picture) => sum + columnModes[modeOf(picture)].pieces, 0)

/** The message when another photo would exceed the limit; undefined when it fits. */
export const shutterRefusal = (mode: ColumnMode, count: number, limit: number) =>
  count + columnModes[mode].pieces > limit
    ? `当前已有${count}张图片，最多只能上传${limit}张`
    : undefined

/** Like `shutterRefusal`, for the album. `full` says that the list has no room at all. */
export function albumRefusal(mode: ColumnMode, count: number, limit: number, full: string) {
  const { label, pieces } = columnModes[mode]
  const free = limit - count
  if (free <= 0) return full
  if (pieces <= free) return undefined
  const split = `${label}模式会分割成${pieces}张图片，请先删除${pieces - free}张图片`
  return `当前已有${count}张图片，最多只能上传${limit}张，${split}`
}

/** How many pictures may be chosen in the album at once. */
export const albumLimit = (mode: ColumnMode, free: number) =>
  mode === 'ai' ? 1 : Math.floor(free / columnModes[mode].pieces)

/** The toast after an AI split, which may have found more columns than the limit allows. */
export const splitReport = (found: number, taken: number, limit: number) =>
  found > taken
    ? `AI分割出${found}张，受限最多${limit}张，已截取${taken}张`
    : `AI分割完成，共${found}张`
