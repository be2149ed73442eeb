import type {
  MarkedPicture,
  MarkedWord,
  PictureBox,
  WordVerdict,
  ZcCorrectResult,
} from '@/api/words/wordResults'

/* The sheet as it is drawn. Its pictures stand one below the other, each as wide as the screen. */

export interface DrawnMark {
  isRight: boolean
  /** Within the word's box. */
  box: PictureBox
}

export interface DrawnWord {
  /** The stored word itself: whatever is changed on the drawn word is changed in the record. */
  stored: MarkedWord
  /** On its picture. */
  box: PictureBox
  marks: DrawnMark[]
}

export interface DrawnPage {
  picture: MarkedPicture
  /** On the sheet. */
  top: number
  height: number
  /** Without those that the service didn't find on the picture. */
  words: DrawnWord[]
}

export function layOutSheet(
  { userImgAnswerList, userWordList }: ZcCorrectResult['correctResult'],
  width: number,
): DrawnPage[] {
  let top = 0
  return userImgAnswerList.map((picture, page) => {
    const scale = width / picture.imgW
    const height = picture.imgH * scale
    const words = (userWordList?.[page] ?? []).flatMap((stored) => layOutWord(stored, scale))
    const drawn = { picture, top, height, words }
    top += height
    return drawn
  })
}

function layOutWord(stored: MarkedWord, scale: number): DrawnWord[] {
  const { location } = stored
  if (!location) return []
  const box = scaled(location, scale)
  const marks = (stored.markLocation ?? []).flatMap(({ rightType, zcLocation }): DrawnMark[] => {
    const place = scaled(zcLocation ?? location, scale)
    if (rightType === 1) return [{ isRight: true, box: atCorner(place, box) }]
    if (rightType === 2) return [{ isRight: false, box: within(place, box) }]
    return []
  })
  return [{ stored, box, marks }]
}

const scaled = ({ top, left, width, height }: PictureBox, scale: number): PictureBox => ({
  top: top * scale,
  left: left * scale,
  width: width * scale,
  height: height * scale,
})

const within = (place: PictureBox, word: PictureBox): PictureBox => ({
  ...place,
  top: place.top - word.top,
  left: place.left - word.left,
})

/** A tick is smaller than the mark's place, and sticks out of the word's box by so much. */
const tickScale = 1 / 1.5
const tickOverhang = 5

function atCorner(place: PictureBox, word: PictureBox): PictureBox {
  const width = place.width * tickScale
  const height = place.height * tickScale
  return { width, height, top: word.height - height, left: word.width + tickOverhang - width }
}

export const verdictOf = ({ markLocation }: MarkedWord) => markLocation?.[0]?.rightType

export function setVerdict({ markLocation }: MarkedWord, verdict: WordVerdict) {
  for (const mark of markLocation ?? []) mark.rightType = verdict
}

/** The index of the word that a finger at this point of the page means; -1 when none is near. */
export function wordAt({ words }: DrawnPage, x: number, y: number, reach: number): number {
  const distances = words.map(({ box: { top, left, width, height } }) =>
    Math.hypot(Math.max(left - x, 0, x - left - width), Math.max(top - y, 0, y - top - height)),
  )
  const nearest = Math.min(...distances)
  return nearest <= reach ? distances.indexOf(nearest) : -1
}
