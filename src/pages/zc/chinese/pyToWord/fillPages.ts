import type { PinyinWord, PyWordQuestion } from '@/api/words/wordQuestions'
import type { PageInfo } from '@/pages/zc/components/sheet/pageInfo'

/** A line of words, or of a lesson's title alone. */
export interface SheetLine {
  textName?: string
  words: PinyinWord[]
}

/** In pixels. */
function measure({ pageWidth, pageHeight, unitWidth: mm, unitHeight }: PageInfo, size: number) {
  const cellSize = size * unitHeight
  const pageContainerHeight = pageHeight - 20 * mm
  return {
    cellSize,
    wordMarginRight: 2 * mm,
    /** A cell, its pinyin, and the space below. */
    lineHeight: 1.66 * cellSize + 2 * mm,
    pageContainerWidth: pageWidth - 20 * mm,
    pageContainerHeight,
    /** The head of the sheet needs some of it. */
    firstPageContainerHeight: pageContainerHeight - 56 * mm,
    textNameHeight: 18 * mm,
  }
}

/** The lines of each page. A word is never split, however long it is. */
export function fillPages(
  { content, config }: Pick<PyWordQuestion, 'content' | 'config'>,
  pageInfo: PageInfo,
): SheetLine[][] {
  const sizes = measure(pageInfo, config.size)
  const pages: SheetLine[][] = []
  let page: SheetLine[] = []
  let height = 0
  let words: PinyinWord[] = []
  let width = 0

  function endPage() {
    if (page.length) pages.push(page)
    page = []
    height = 0
  }

  function addLine(line: SheetLine, lineHeight: number) {
    const limit = pages.length ? sizes.pageContainerHeight : sizes.firstPageContainerHeight
    if (height + lineHeight > limit) endPage()
    page.push(line)
    height += lineHeight
  }

  function endLine() {
    if (words.length) addLine({ words }, sizes.lineHeight)
    words = []
    width = 0
  }

  for (const { textName, wordList } of content) {
    if (config.isShowTextTitle) {
      endLine()
      // A title takes twice its height: room for the words that follow it.
      height += sizes.textNameHeight
      addLine({ textName, words: [] }, sizes.textNameHeight)
    }
    for (const word of wordList) {
      const wordWidth = word.charList.length * sizes.cellSize + sizes.wordMarginRight
      if (width + wordWidth > sizes.pageContainerWidth) endLine()
      words.push(word)
      width += wordWidth
    }
  }
  endLine()
  endPage()
  return pages
}
