import type { AnswerImage } from '@/api/essays/essays'
import type { State } from '@service/core/state'
import { readStored } from '@service/core/storage'
import { addLazyPicture, pageFrom } from '@service/school/works/pages'
import { wordDrawing } from './drawing'
import type { WordWork } from './records'
import type { AskedWord } from './verdicts'

/** The words that are taken to stand on each page, in their order. */
export function wordsByPage({ words, userImgAnswerList }: WordWork): AskedWord[][] {
  const perPage = Math.ceil(words.length / userImgAnswerList.length)
  return userImgAnswerList.map((_, page) => words.slice(page * perPage, (page + 1) * perPage))
}

/** The pages with their marks as they are now. Their addresses change only with the verdicts. */
export function markedPages(state: State, sheet: WordWork): AnswerImage[] {
  const verdicts = sheet.words.map(({ verdict }) => verdict).join()
  if (sheet.marked?.verdicts !== verdicts) {
    sheet.marked = { verdicts, pages: drawPages(state, sheet) }
  }
  return sheet.marked.pages
}

function drawPages(state: State, sheet: WordWork) {
  const words = structuredClone(wordsByPage(sheet))
  return sheet.userImgAnswerList.map(({ imgUrl }, page) => {
    const draw = async () => {
      const { bytes } = (await readStored(state, imgUrl))!
      // The phone may support a format that the drawing library can't decode.
      return wordDrawing.drawMarks(bytes, words[page]).catch(() => bytes)
    }
    return pageFrom(state, addLazyPicture(state, 'jpg', draw))
  })
}
