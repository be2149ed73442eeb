import type { AnswerImage } from '@/api/essays/essays'
import type { SmartAnswerRecord } from '@/api/smartGrading/smartWorks'

/** The work's pages, with the URL normalised to `imgUrl`; those without any are left out. */
export function smartPages({ answer }: SmartAnswerRecord): AnswerImage[] {
  const pages = Array.isArray(answer?.userImgAnswerList) ? answer.userImgAnswerList : []
  return pages.flatMap(({ ImgUrl, imgRotateUrl, ...page }) => {
    const imgUrl = ImgUrl || page.imgUrl || page.resizeUrl || imgRotateUrl
    return imgUrl ? [{ ...page, imgUrl }] : []
  })
}
