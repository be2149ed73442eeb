import type { EnTranslationQuestion } from '@/api/words/wordQuestions'
import type { PageInfo } from '@/pages/zc/components/sheet/pageInfo'

type Word = EnTranslationQuestion['engWordList'][number]

/** One half of a page. An empty row has no word. */
export type SheetRows = Array<Word | undefined>

type Filled = Pick<EnTranslationQuestion, 'engWordList' | 'config'>

/** The two halves of each page. There is always one page. */
export function fillPages(
  { engWordList: words, config }: Filled,
  pageInfo: PageInfo,
): SheetRows[][] {
  const { pageHeight, unitWidth, unitHeight } = pageInfo
  const height = pageHeight - 20 * unitHeight
  /** The title, the fields for the pupil, and the space below each. */
  const headHeight = (config.titleSize + 10 + 6 + 10) * unitWidth
  const lineHeight = config.lineSize * unitWidth

  const pages: SheetRows[][] = []
  let taken = 0
  do {
    const room = pages.length ? height : height - headHeight
    const end = taken + 2 * countRows(room, lineHeight)
    pages.push(halve(words.slice(taken, end), config.type === 0))
    taken = end
  } while (taken < words.length)
  return pages
}

/** Each row has a line of 1 px. One is kept for the head of the table; lined sheets have as many. */
function countRows(room: number, lineHeight: number): number {
  const rows = Math.floor(room / (lineHeight + 1)) - 1
  // A stored sheet may have lines that are taller than a page.
  return rows >= 1 ? rows : 1
}

function halve(words: Word[], isTable: boolean): SheetRows[] {
  const middle = Math.ceil(words.length / 2)
  const left = words.slice(0, middle)
  const right: SheetRows = words.slice(middle)
  // Both halves of a table have the same height.
  if (isTable && right.length < left.length) right.push(undefined)
  return [left, right]
}
