import type { AnswerImage } from '../../src/api/essays'
import type { EssayLanguage } from '../../src/api/questions'
import { pictures } from '../pictures/background'
import type { State } from '../state'
import { keepPicture, pageFrom } from './pages'

/** How many rows of twenty characters, or lines of English, fit on a sheet. */
const sheetRows = 24
const rowLength = { Chinese: 20, English: 75 }

/** What stands on each sheet of essay paper when a text is written on it. */
export function cutIntoSheets(text: string, language: EssayLanguage): string[] {
  const sheets: string[] = []
  let rows = sheetRows
  for (const paragraph of text.split('\n')) {
    const needed = Math.ceil((paragraph.length + 2) / rowLength[language])
    if (rows + needed > sheetRows) {
      sheets.push('')
      rows = 0
    }
    sheets[sheets.length - 1] += `${paragraph}\n`
    rows += needed
  }
  return sheets
}

/** The photographed pages of whoever wrote this; they are drawn when somebody looks at them. */
export const handwrittenPages = (
  state: Pick<State, 'storage'>,
  text: string,
  language: EssayLanguage,
): AnswerImage[] =>
  cutIntoSheets(text, language).map((sheet) =>
    pageFrom(
      state,
      keepPicture(state, 'jpg', () => pictures.drawEssay(sheet, true)),
    ),
  )
