/*
 * Draws sample sheets and marks photos of sheets. Both take the positions of the words from
 * `placeWords`, so a mark lands on its word as long as the same words are passed in the same
 * order. The positions scale with the size of the picture, so a photo need not have the size of a
 * sample.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas'
import type { WordVerdict } from '@/api/words/wordResults'
import { kai } from '@service/core/pictures/fonts'
import { drawMark, writeOn } from '@service/school/paper/marks'
import { placeMark, placeWords, type PictureSize } from './places'

/**
 * In pixels; font sizes and positions below are mostly fractions of it.
 */
const page = { width: 1240, height: 1500 }

/** A sample photo of a pupil's sheet. `written` has what the pupil wrote for each word. */
export async function drawSheet(title: string, words: string[], written: string[]) {
  const canvas = createCanvas(page.width, page.height)
  const pen = canvas.getContext('2d')
  pen.fillStyle = '#f7f4ea'
  // The background has to be painted first, or it would cover the writing.
  pen.fillRect(0, 0, page.width, page.height)
  pen.textBaseline = 'middle'
  pen.fillStyle = '#23304a'
  pen.textAlign = 'center'
  pen.font = `54px "${kai(700)}"`
  pen.fillText(title, page.width / 2, page.height * 0.07, page.width * 0.8)

  pen.textAlign = 'left'
  pen.strokeStyle = '#a9c4dd'
  pen.lineWidth = 2
  for (const [index, { left, top, width, height }] of placeWords(words, page).entries()) {
    // A rectangle without height is drawn as a single line, the one the word is written on.
    pen.strokeRect(left, top + height, width, 0)
    pen.font = `${Math.round(height * 0.62)}px "${kai()}"`
    // `written` is matched to `words` by index and needs an entry for each. The last argument
    // squeezes long writing, which leaves room for the mark at the right end.
    pen.fillText(written[index], left + 8, top + height / 2, width * 0.78)
  }
  return canvas.encode('jpeg', 85)
}

/** Draws a tick or a cross at each word of a page, and the correct answer where it is needed. */
export const drawMarks = (bytes: Buffer, words: Array<{ word: string; verdict?: WordVerdict }>) =>
  writeOn(bytes, (pen, photo) => {
    const places = placeWords(
      words.map(({ word }) => word),
      photo,
    )
    for (const [index, { word, verdict }] of words.entries()) {
      const place = places[index]
      // Verdict 1 gets a tick and any other verdict a cross. A word without a verdict gets no
      // mark, but its answer is still written below.
      if (verdict) drawMark(pen, verdict === 1 ? 'right' : 'wrong', placeMark(place))
      if (verdict === 1) continue
      pen.font = `${Math.round(place.height * 0.42)}px "${kai()}"`
      // Placed just under the line of the word: with a top of 200 and a height of 100, at 306.
      pen.fillText(word, place.left + 8, place.top + place.height * 1.06, place.width)
    }
  })

/**
 * Has to decode the picture to learn its size.
 */
export async function sizeOf(bytes: Buffer): Promise<PictureSize> {
  const { width, height } = await loadImage(bytes)
  return { width, height }
}
