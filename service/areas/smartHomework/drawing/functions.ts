import { createCanvas, loadImage } from '@napi-rs/canvas'
import { kai } from '@service/core/pictures/fonts'
import type { GradedQuestion } from '@service/areas/smartHomework/questions'
import { drawMark, writeOn, type Box } from '@service/school/paper/marks'

interface Size {
  width: number
  height: number
}

/**
 * Where a question is on its page. This service can't read photos: it takes the questions for rows of
 * the same height.
 */
function placeQuestion(index: number, count: number, { width, height }: Size): Box {
  const row = (height * 0.86) / count
  return { left: 0, top: Math.round(height * 0.1 + index * row), width, height: Math.round(row) }
}

const marks = { correct: 'right', partial: 'half', incorrect: 'wrong' } as const

/** Draws a mark at the end of each question of a page. */
export const markPage = (bytes: Buffer, questions: GradedQuestion[]) =>
  writeOn(bytes, (pen, photo) => {
    for (const [index, { number, verdict }] of questions.entries()) {
      const { top, height } = placeQuestion(index, questions.length, photo)
      const size = Math.round(Math.min(photo.width * 0.05, height * 0.6))
      const mark = { left: photo.width * 0.9, top: top + height * 0.2, width: size, height: size }
      if (verdict !== 'unanswered') drawMark(pen, marks[verdict], mark)
      pen.font = `${Math.round(size * 0.5)}px "${kai()}"`
      pen.fillText(String(number), mark.left - size * 0.7, mark.top + size * 0.2)
    }
  })

/** The part of a page that has one of its questions. */
export async function cutQuestion(bytes: Buffer, index: number, count: number) {
  const photo = await loadImage(bytes)
  const { top, width, height } = placeQuestion(index, count, photo)
  // With a little of its neighbours, so that no line is cut in two.
  const canvas = createCanvas(width, height * 2)
  canvas.getContext('2d').drawImage(photo, 0, height / 2 - top)
  return canvas.encode('jpeg', 85)
}
