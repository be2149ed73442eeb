import type { AnswerImage } from '@/api/essays/essays'
import type { Picture } from '@/api/smartGrading/smartWorks'
import { addressesOf } from '@/components/smartGrading/referencePictures'

/** Pictures in any form that the service sends, as pages with their small copies. */
export const toPages = (pictures?: Picture[] | null): AnswerImage[] =>
  (Array.isArray(pictures) ? pictures : []).flatMap((picture) =>
    addressesOf([picture]).map((imgUrl) => ({
      imgUrl,
      resizeUrl: (typeof picture === 'object' && picture?.resizeUrl) || undefined,
    })),
  )
