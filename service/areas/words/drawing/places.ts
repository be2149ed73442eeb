import type { PictureBox } from '@/api/words/wordResults'

export interface PictureSize {
  width: number
  height: number
}

const margin = 0.08
const heading = 0.14
/** Shorter lists leave the lower part of the page empty. */
const minRows = 6

/**
 * Where the words of a page are, row by row. This service can't read photos: it takes each for a
 * sheet that is laid out like its own samples.
 */
export function placeWords(words: string[], { width, height }: PictureSize): PictureBox[] {
  const columns = columnsFor(words)
  const rows = Math.max(minRows, Math.ceil(words.length / columns))
  const cell = {
    width: (width * (1 - 2 * margin)) / columns,
    height: (height * (1 - heading - margin / 2)) / rows,
  }
  return words.map((_, index) => ({
    left: Math.round(width * margin + (index % columns) * cell.width),
    top: Math.round(height * heading + Math.floor(index / columns) * cell.height),
    width: Math.round(cell.width * 0.88),
    height: Math.round(Math.min(cell.height * 0.62, cell.width * 0.3)),
  }))
}

function columnsFor(words: string[]) {
  const isPassage = words.some((word) => /\p{Script=Han}{7}/u.test(word))
  if (isPassage) return 1
  return words.length > 60 ? 8 : words.length > 24 ? 4 : 3
}

/** The mark of a word stands behind it. */
export function placeMark({ left, top, width, height }: PictureBox): PictureBox {
  const size = Math.round(height * 0.7)
  return {
    left: left + width - size,
    top: top + Math.round(height * 0.15),
    width: size,
    height: size,
  }
}
