import type { BlankMark } from '@/api/words/wordQuestions'
import { isHanChar } from '@/utils/text/isHanChar'

/**
 * The blanks that a mark makes, one for each Han character that it covers, with its syllable.
 * Marks of the service may cover a whole word, whose punctuation stays readable.
 */
function blanksOf(text: string, { start, end, pinyin }: BlankMark): BlankMark[] {
  const first = text.codePointAt(start)
  if (first === undefined) return []
  const syllables = pinyin?.split(/\s+/).filter((syllable) => /\p{L}/u.test(syllable)) ?? []

  const blanks: BlankMark[] = []
  const add = (position: number, character: string) =>
    blanks.push({
      start: position,
      end: position + character.length,
      text: character,
      ...(syllables.length > blanks.length && { pinyin: syllables[blanks.length] }),
    })
  let position = start
  for (const character of text.slice(start, end)) {
    if (/\p{Script=Han}/u.test(character)) add(position, character)
    position += character.length
  }
  if (!blanks.length) add(start, String.fromCodePoint(first))
  return blanks
}

/** Where the hidden characters of a text are. */
export const blankStarts = (text: string, marks: BlankMark[]) =>
  new Set(marks.flatMap((mark) => blanksOf(text, mark).map(({ start }) => start)))

/** One UTF-16 unit of a text on the sheet. */
export interface TextBox {
  index: number
  /** The whole character; empty in the second box of a rare one that takes two units. */
  text: string
  isBlank: boolean
  pinyin?: string
}

/** The prefix isn't part of the text, so the marks don't count it. */
export function boxesOf(text: string, marks: BlankMark[], prefix = ''): TextBox[] {
  const boxes: TextBox[] = []
  for (const character of prefix + text) {
    for (const unit of character.length === 2 ? [character, ''] : [character]) {
      boxes.push({ index: boxes.length, text: unit, isBlank: false })
    }
  }
  for (const { start, pinyin } of marks.flatMap((mark) => blanksOf(text, mark))) {
    Object.assign(boxes[prefix.length + start], { isBlank: true, pinyin })
  }
  return boxes
}

/** Each paragraph ends with its line feed. */
export function paragraphsOf(boxes: TextBox[]): TextBox[][] {
  const paragraphs: TextBox[][] = [[]]
  for (const [index, box] of boxes.entries()) {
    paragraphs.at(-1)!.push(box)
    if (box.text === '\n' && index < boxes.length - 1) paragraphs.push([])
  }
  return paragraphs
}

/** Where the run of Han characters around one of them begins and ends. */
export function runAround(text: string, position: number) {
  let start = position
  let end = position + 1
  while (isHanChar(text.charAt(start - 1))) start -= 1
  while (isHanChar(text.charAt(end))) end += 1
  return { start, end }
}

/**
 * What a tap on a character does: it either hides the characters at `hidden`, or shows characters
 * again, after which `marks` are left.
 */
export function tapCharacter(
  text: string,
  marks: BlankMark[],
  position: number,
  isWholeRun: boolean,
): { marks: BlankMark[]; hidden: number[] } {
  const blanks = blankStarts(text, marks)
  const isHidden = blanks.has(position)
  const isHan = isHanChar(text.charAt(position))
  if (!isHan && !isHidden) return { marks, hidden: [] }

  const isRun = isWholeRun && isHan
  const { start, end } = isRun ? runAround(text, position) : { start: position, end: position + 1 }
  if (!isHidden) {
    const run = Array.from({ length: end - start }, (_, index) => start + index)
    return { marks, hidden: run.filter((index) => !blanks.has(index)) }
  }
  const isTapped = (blank: BlankMark) => blank.start >= start && blank.start < end
  const left = marks.flatMap((mark) => {
    const parts = blanksOf(text, mark)
    return parts.some(isTapped) ? parts.filter((part) => !isTapped(part)) : mark
  })
  return { marks: left, hidden: [] }
}
