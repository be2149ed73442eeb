/** A range of a text, in UTF-16 units; `end` is after its last one. */
interface Range {
  start: number
  end: number
}

/** A stretch of a text that was replaced by another. */
export interface TextEdit {
  /** Whether the text has kept its length, grown or shrunk. */
  type: 'same' | 'insert' | 'delete'
  position: number
  oldLength: number
  newLength: number
}

export function diffTexts(previous: string, current: string): TextEdit {
  let position = 0
  while (position < previous.length && previous[position] === current[position]) position += 1

  let oldEnd = previous.length
  let newEnd = current.length
  while (oldEnd > position && newEnd > position && previous[oldEnd - 1] === current[newEnd - 1]) {
    oldEnd -= 1
    newEnd -= 1
  }

  const oldLength = oldEnd - position
  const newLength = newEnd - position
  const type = oldLength === newLength ? 'same' : oldLength < newLength ? 'insert' : 'delete'
  return { type, position, oldLength, newLength }
}

/**
 * Moves marks with the characters that they cover. Typing over a selection with a text of the same
 * length leaves them where they are; with another length it removes them from what was replaced.
 */
export function shiftMarks<Mark extends Range>(marks: Mark[], edit: TextEdit): Mark[] {
  if (edit.type === 'same') return [...marks]
  const { position, oldLength, newLength } = edit
  const oldEnd = position + oldLength
  const newEnd = position + newLength
  const growth = newLength - oldLength

  return marks.flatMap((mark) => {
    if (mark.end <= position) return mark
    if (mark.start >= oldEnd) {
      return { ...mark, start: mark.start + growth, end: mark.end + growth }
    }
    const start = mark.start < position ? mark.start : newEnd
    const end = mark.end > oldEnd ? mark.end + growth : position
    return start < end ? { ...mark, start, end } : []
  })
}
