/*
 * Draws a test card as a PNG: corner marks, a QR code, the student's details and a row of boxes
 * for each question. The answers appear twice, in the code and as filled boxes, and both come from
 * the same content. The layout module decides where the code and the rows go, while the text and
 * the boxes within a row are placed here.
 */
import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas'
import { kai } from '@service/core/pictures/fonts'
import { drawQrCode } from '@service/core/pictures/qrCode'
import { card, codeOf, questionBox, type CardContent } from './layout'

export interface CardToDraw extends CardContent {
  title: string
  name: string
  /** The number of each question, with the letters to choose from. */
  questions: Array<{ number: number; letters: string }>
}

/** A filled-in answer card to print, or to hold in front of the camera. */
export async function drawCard(content: CardToDraw): Promise<Buffer> {
  const { title, name, studentNo, page, questions, answers } = content
  const canvas = createCanvas(card.width, card.height)
  const pen = canvas.getContext('2d')
  pen.fillStyle = 'white'
  pen.fillRect(0, 0, card.width, card.height)
  pen.fillStyle = 'black'
  // The two loops give the four corners: x is 40 or 926, y is 40 or 1340.
  for (const x of [card.margin, card.width - card.margin - card.mark]) {
    for (const y of [card.margin, card.height - card.margin - card.mark]) {
      pen.fillRect(x, y, card.mark, card.mark)
    }
  }
  drawQrCode(pen, codeOf(content), card.code)

  write(pen, title, 90, 130, 34)
  write(pen, `姓名　${name || '未填写'}`, 90, 215, 30)
  write(pen, `考号　${studentNo || '未填涂'}`, 90, 270, 30)
  write(pen, `第 ${page} 页`, 90, 325, 24)
  // Answers are matched by place in the list, not by the printed number, so both lists must have
  // the same order. A question without an answer gets no filled box.
  questions.forEach(({ number, letters }, index) => {
    const { left, top, width, height } = questionBox(index, questions.length)
    write(pen, String(number), left, top + height / 2, 22)
    // In a row 420 wide, four letters stand 70 apart and eight stand 45 apart, just clear of the
    // boxes' width of 44.
    const gap = Math.min(70, (width - 60) / letters.length)
    ;[...letters].forEach((letter, place) =>
      drawMark(pen, letter, answers[index]?.includes(letter), {
        x: left + 60 + place * gap,
        y: top + height / 2,
        height: Math.min(26, height - 8),
      }),
    )
  })
  return canvas.encode('png')
}

function drawMark(
  pen: SKRSContext2D,
  letter: string,
  isFilled: boolean,
  { x, y, height }: { x: number; y: number; height: number },
) {
  pen.lineWidth = 2
  // Set for each box, because writing a letter leaves its own fill colour behind.
  pen.strokeStyle = pen.fillStyle = '#333'
  pen.strokeRect(x, y - height / 2, 44, height)
  // A filled box hides its letter, so the letter is written only in an empty one.
  if (isFilled) pen.fillRect(x, y - height / 2, 44, height)
  else write(pen, letter, x + 15, y, 18)
}

function write(pen: SKRSContext2D, text: string, x: number, y: number, size: number) {
  pen.font = `${size}px "${kai(700)}"`
  pen.textBaseline = 'middle'
  pen.fillStyle = '#1f2937'
  pen.fillText(text, x, y)
}
