import type { StructuredText } from '@/api/essays/essayResult'
import { toGridRows, toIndentedGridRows, type GridRow } from './gridPaper'

/** The layout of a polished version: Chinese on grid paper, English as prose. */
export interface GridEssay {
  /** Shown above the grid; an empty title still takes its line. */
  title?: string
  paragraphs: GridRow[][]
}

export interface ProseParagraph {
  text: string
  /** The first line's indent, in characters. */
  indent?: number
  /** Right-aligned, like a signature. */
  isAtEnd?: boolean
}

/** A first paragraph of up to 12 cells, plus its indent of two, counts as the title. */
const TITLE_CELLS = 14

export function layGridEssay(text: string): GridEssay {
  const paragraphs = splitParagraphs(text).map(toIndentedGridRows)
  const first = paragraphs[0].flat()
  if (first.filter(({ isHanging }) => !isHanging).length > TITLE_CELLS) {
    return { paragraphs: withRows(paragraphs) }
  }
  return { title: gridText(paragraphs[0]), paragraphs: withRows(paragraphs.slice(1)) }
}

/** Letters, proposals and speeches. */
export function layGridLetter(letter: StructuredText): GridEssay {
  return {
    title: letter.title ?? '',
    paragraphs: withRows([
      toGridRows(letter.salutation),
      toIndentedGridRows(letter.greeting),
      ...splitParagraphs(letter.body).map(toIndentedGridRows),
      toIndentedGridRows(letter.blessingStart),
      toGridRows(letter.blessing),
      toIndentedGridRows(letter.closing),
      toGridRows(alignSignature(letter)),
      toGridRows(alignEnd(letter.date)),
    ]),
  }
}

export const gridText = (rows: GridRow[]) =>
  rows
    .flat()
    .map(({ content }) => content)
    .join('')
    .trim()

export const layProseEssay = (text: string): ProseParagraph[] =>
  text.split('\n').map((line) => ({ text: line, indent: 1 }))

export function layProseLetter(letter: StructuredText): ProseParagraph[] {
  const one = (text?: string | null, style: Omit<ProseParagraph, 'text'> = {}) =>
    text ? [{ text, ...style }] : []
  const indented = { indent: 2.5 }
  const several = (text?: string | null) =>
    text ? splitParagraphs(text).map((line) => ({ text: line, ...indented })) : []
  return [
    ...one(letter.salutation),
    ...one(letter.greeting, indented),
    ...several(letter.body),
    ...one(letter.blessingStart, indented),
    ...one(letter.blessing),
    ...several(letter.closing),
    ...one(letter.signature, { isAtEnd: true }),
    ...one(letter.date, { isAtEnd: true }),
  ]
}

/** The service separates paragraphs by two line breaks, sometimes written out as "\n\n". */
const splitParagraphs = (text?: string | null) =>
  (text ?? '').replaceAll('\\n\\n', '\n').replaceAll('\n\n', '\n').split('\n')

const withRows = (paragraphs: GridRow[][]) => paragraphs.filter((rows) => rows.length)

const ROW = 13
const alignEnd = (text?: string | null) => text && text.padStart(ROW)

function alignSignature({ signature, salutation }: StructuredText) {
  if (!signature || signature.length < ROW) return alignEnd(signature)
  return (salutation?.length ?? 0) > ROW ? `  ${signature}` : signature
}
