import type { AnswerImage } from '@/api/essays/essays'

/** A picture with its size, and that at which its marks are drawn. */
export interface MeasuredPicture extends AnswerImage {
  imgW?: number
  imgH?: number
  canvasW?: number
  canvasH?: number
  direction?: number
  invalidImgUrl?: string
  imgRotateUrl?: string
}

const canvasWidth = 1300

export const measuresOf = (width = 0, height = 0) => ({
  imgW: width,
  imgH: height,
  canvasW: width && canvasWidth,
  canvasH: width && Math.round((height / width) * canvasWidth),
})

/** An uploaded picture with every field; those that are unknown are 0 or empty. */
export const completePicture = (
  imgUrl: string,
  { imgH, imgW, direction, invalidImgUrl, canvasH, canvasW, ...urls }: Partial<MeasuredPicture>,
): Required<MeasuredPicture> => ({
  imgUrl,
  imgH: imgH ?? 0,
  imgW: imgW ?? 0,
  direction: direction ?? 0,
  invalidImgUrl: invalidImgUrl ?? '',
  canvasH: canvasH ?? 0,
  canvasW: canvasW ?? 0,
  resizeUrl: urls.resizeUrl ?? imgUrl,
  imgRotateUrl: urls.imgRotateUrl ?? imgUrl,
})
