import type { SKRSContext2D } from '@napi-rs/canvas'

const closingMarks = /^[，。！？；：、”’）》】」』…—]/

/** Breaks a text into lines: between words, and between Chinese characters. */
export function wrapText(pen: SKRSContext2D, text: string, width: number): string[] {
  const lines = ['']
  for (const piece of text.match(/\s+|[\x21-\x7e]{1,30}|./gsu) ?? []) {
    const line = lines.at(-1)! + piece
    // Closing punctuation never begins a line; it may overhang the margin.
    const fits = pen.measureText(line.trimEnd()).width <= width || closingMarks.test(piece)
    if (fits) lines[lines.length - 1] = line
    else lines.push(piece.trimStart())
  }
  return lines
}
