import { createCanvas, loadImage, type Image } from '@napi-rs/canvas'
import { Refusal } from '@service/core/http/refusal'
import { findColumns, type Columns } from './columns'
import { findInk } from './ink'

/** The columns of a photographed page as pictures in reading order; none when there is only one. */
export async function splitPage(bytes: Buffer): Promise<Buffer[]> {
  const page = await loadImage(bytes).catch(() => {
    throw new Refusal(400, '图片无法识别，请重新上传')
  })
  const columns = findColumns(findInk(page))
  if (!columns) return []
  const { cuts } = columns
  return Promise.all(cuts.slice(1).map((to, index) => drawColumn(page, columns, cuts[index], to)))
}

/** Cuts one column out of the full picture, upright and straight. */
function drawColumn(page: Image, { turns, skew }: Columns, from: number, to: number) {
  const [width, height] = turns ? [page.height, page.width] : [page.width, page.height]
  const canvas = createCanvas(Math.round((to - from) * width), height)
  const context = canvas.getContext('2d')
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.translate(width / 2 - from * width, height / 2)
  context.rotate(-Math.atan(skew) - (turns * Math.PI) / 2)
  context.drawImage(page, -page.width / 2, -page.height / 2)
  return canvas.encode('jpeg', 90)
}
