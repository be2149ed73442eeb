import type { SKRSContext2D } from '@napi-rs/canvas'

const closing = '，。！？；：、”’）》】」』…—'
const opening = '“‘（《【「『'
const closingMark = new RegExp(`^[${closing}]`)
const pieces = new RegExp(`\\s+|[${opening}]*(?:[\\x21-\\x7e]{1,30}|.)`, 'gsu')
const lastLetter = new RegExp(`[${opening}]*\\p{Script=Han}[${closing}]*$`, 'u')

/**
 * Breaks a text into lines: between words, and between Chinese characters. No closing mark begins a
 * line, no opening mark ends one, and the last line has more than one character.
 */
export function wrapText(pen: SKRSContext2D, text: string, width: number): string[] {
  const lines = ['']
  for (const piece of text.match(pieces) ?? []) {
    const line = lines.at(-1)! + piece
    // A closing mark may overhang the margin.
    const fits = pen.measureText(line.trimEnd()).width <= width || closingMark.test(piece)
    if (fits) lines[lines.length - 1] = line
    else lines.push(piece.trimStart())
  }
  const [before, last = ''] = lines.slice(-2)
  const moved = lastLetter.exec(last)?.[0] === last && lastLetter.exec(before)?.[0]
  if (moved) lines.splice(-2, 2, before.slice(0, -moved.length), moved + last)
  return lines
}
