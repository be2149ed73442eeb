// @vitest-environment node
import { createCanvas, type Canvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { findColumns } from './columns'
import { findInk } from './ink'

const page = { width: 840, height: 600, margin: 40, gap: 32 }

/** A page on a dark desk. Every sixth line ends early, and the last column is half full. */
function photograph(columns: number, quarterTurns: number, degrees: number): Canvas {
  // The last column has no gap after it, hence the one added before dividing: two columns are (840
  // - 80 + 32) / 2 - 32 = 364 wide, three are 232.
  const width = (page.width - 2 * page.margin + page.gap) / columns - page.gap
  const sheet = createCanvas(page.width, page.height)
  const pen = sheet.getContext('2d')
  pen.fillStyle = '#eee'
  pen.fillRect(0, 0, page.width, page.height)
  pen.strokeStyle = '#334'
  pen.lineWidth = 2
  for (let column = 0; column < columns; column += 1) {
    const left = page.margin + column * (width + page.gap)
    // A lone column keeps all 26 lines.
    const lines = column === columns - 1 && columns > 1 ? 13 : 26
    for (let line = 0; line < lines; line += 1) {
      const end = left + (line % 6 === 5 ? width / 3 : width)
      // Outlined boxes 16 apart take the place of characters; one that would cross the line's end
      // is left out.
      for (let x = left; x + 13 < end; x += 16) pen.strokeRect(x, 40 + line * 20, 12, 11)
    }
  }

  // Square, so that the sheet fits upright or on its side, with room to lean a few degrees.
  const photo = createCanvas(960, 960)
  const context = photo.getContext('2d')
  context.fillStyle = '#432'
  context.fillRect(0, 0, photo.width, photo.height)
  context.translate(photo.width / 2, photo.height / 2)
  context.rotate((quarterTurns * Math.PI) / 2 + (degrees * Math.PI) / 180)
  // The origin is now the photo's centre, so starting at minus half the size turns the sheet about
  // its own middle.
  context.drawImage(sheet, -page.width / 2, -page.height / 2)
  return photo
}

it.each([
  { columns: 2, quarterTurns: 0, degrees: 0 },
  { columns: 2, quarterTurns: 1, degrees: 2 },
  { columns: 3, quarterTurns: 0, degrees: -3 },
  { columns: 3, quarterTurns: 3, degrees: 1 },
])('finds the columns of $columns, turned by $quarterTurns and leaning by $degrees°', (photo) => {
  const { columns, quarterTurns, degrees } = photo
  const found = findColumns(findInk(photograph(columns, quarterTurns, degrees)))
  expect(found?.turns).toBe(quarterTurns)
  expect(found?.cuts).toHaveLength(columns + 1)
  // The photo is 960 wide; the page stands in its middle.
  const width = (page.width - 2 * page.margin + page.gap) / columns
  // The desk left of the page is (960 - 840) / 2 = 60 wide. For two columns the middle of the
  // first gap is (60 + 40 + 396 - 16) / 960 = 0.5. Turned photos are held to the same value, so
  // cuts count as if the page stood upright.
  const firstCut = (60 + page.margin + width - page.gap / 2) / 960
  expect(found?.cuts[1]).toBeCloseTo(firstCut, 1)
  expect(found?.skew).toBeCloseTo(Math.tan((degrees * Math.PI) / 180), 2)
})

it.each([0, 1, 3])('finds none on a plain page turned by %i', (quarterTurns) => {
  expect(findColumns(findInk(photograph(1, quarterTurns, 1)))).toBeUndefined()
})
