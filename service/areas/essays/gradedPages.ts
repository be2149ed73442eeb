/*
 * Prepares the marked pages of a graded essay: the pupil's pages with notes, score and overall
 * comment drawn on them. The remarks are worked out at once, but a page is drawn only when it is
 * requested. The result and its paragraph comments must exist before markPages is called.
 */
import type { State } from '@service/core/state'
import { readStored } from '@service/core/storage'
import { cutIntoSheets, placeOf } from '@service/school/paper/sheets'
import { addLazyPicture, pageFrom } from '@service/school/works/pages'
import { essayDrawing } from './drawing'
import type { StoredEssay } from './records'
import { versionOf } from './writing'

/** Replaces the marked pages. They are drawn at the first request. */
export function markPages(state: State, essay: StoredEssay) {
  const { userScore, overallComment } = essay.correctResult!
  // Starts from the pages that were handed in, not from those in the result, so marking again
  // doesn't draw over earlier marks.
  const pages = essay.answer.userImgAnswerList
  const notes = placeNotes(essay)
  const isCommentBelow = essay.answer.require!.correctConfig!.isImgOverallComment
  essay.correctResult!.userImgAnswerList = pages.map(({ imgUrl }, index) => {
    // The whole part of a place is the page index and the rest the position on it: 1.25 means a
    // quarter down the second page.
    const remarks = {
      notes: notes
        .filter(({ place }) => Math.floor(place) === index)
        .map(({ place, text }) => ({ place: place - index, text })),
      score: index === 0 && userScore !== null ? `${userScore}分` : undefined,
      caution: index === 0 ? '示例批改，与照片无关' : undefined,
      comment: isCommentBelow && index === pages.length - 1 ? overallComment : undefined,
    }
    const draw = async () => {
      const { bytes } = (await readStored(state, imgUrl))!
      // The phone may support a format that the drawing library can't decode.
      return essayDrawing.drawRemarks(bytes, remarks).catch(() => bytes)
    }
    return pageFrom(state, addLazyPicture(state, 'jpg', draw))
  })
}

/** Places each note beside its paragraph. On uploaded photos the positions are estimates. */
function placeNotes({ answer, correctResult, writing }: StoredEssay) {
  const { zwType } = answer
  const sheets = cutIntoSheets(versionOf(writing!, 'pupil'), zwType)
  // Spreads the sheets evenly over the pages. With two sheets and three photos the factor is 1.5,
  // so place 1 moves to 1.5, the middle of the second photo.
  const pagesPerSheet = answer.userImgAnswerList.length / sheets.length
  return correctResult!.paragraphCommentList!.map(({ paragraph, comment }) => ({
    place: placeOf(paragraph, sheets, zwType) * pagesPerSheet,
    text: comment,
  }))
}
