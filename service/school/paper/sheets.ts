import type { AnswerImage } from '@/api/essays/essays'
import type { EssayLanguage } from '@/api/questions/questions'
import { inDrawingProcess } from '@service/core/pictures/background'
import type { State } from '@service/core/state'
import { addLazyPicture, pageFrom } from '@service/school/works/pages'

export const paper = inDrawingProcess<typeof import('./essaySheet')>(
  new URL('./essaySheet.ts', import.meta.url),
)

export const photoMarks = inDrawingProcess<typeof import('./marks')>(
  new URL('./marks.ts', import.meta.url),
)

/** How many rows of twenty characters, or lines of English, fit on a sheet. */
const sheetRows = 24
const rowLength = { Chinese: 20, English: 75 }

/** A handwritten sheet has at least this many rows, however short the text. */
const minRows = 18

const rowsOf = (text: string, language: EssayLanguage) =>
  Math.ceil((text.length + 2) / rowLength[language])

/** Splits a text into the parts that fit on one sheet of essay paper each. */
export function cutIntoSheets(
  text: string,
  language: EssayLanguage,
  rowsOfSheet = sheetRows,
): string[] {
  const sheets: string[] = []
  let rows = rowsOfSheet
  for (const paragraph of text.split('\n')) {
    const needed = rowsOf(paragraph, language)
    if (rows + needed > rowsOfSheet) {
      sheets.push('')
      rows = 0
    }
    sheets[sheets.length - 1] += `${paragraph}\n`
    rows += needed
  }
  return sheets
}

/** Sample photos of a handwritten text. They are drawn at the first request. */
export const handwrittenPages = (
  state: State,
  text: string,
  language: EssayLanguage,
): AnswerImage[] =>
  cutIntoSheets(text, language).map((sheet) =>
    pageFrom(
      state,
      addLazyPicture(state, 'jpg', () => paper.drawEssay(sheet, true)),
    ),
  )

/** Where a paragraph begins: on the first sheet from 0 to 1, on the second from 1 to 2. */
export function placeOf(paragraph: string, sheets: string[], language: EssayLanguage): number {
  const index = sheets.findIndex((sheet) => sheet.includes(paragraph))
  const lines = sheets[index].trim().split('\n')
  const rows = lines.map((line) => rowsOf(line, language))
  const sum = (part: number[]) => part.reduce((total, count) => total + count, 0)
  return index + sum(rows.slice(0, lines.indexOf(paragraph))) / Math.max(minRows, sum(rows))
}
