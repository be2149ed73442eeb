// @vitest-environment node
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { kai } from './fonts'
import { wrapText } from './wrapText'

it.each([
  ['一二三四五，六七', ['一二三四五，', '六七']],
  ['一二三四“五”，六七', ['一二三四', '“五”，六七']],
  ['一二三四五六', ['一二三四', '五六']],
  ['一二三“五六。', ['一二三', '“五六。']],
  ['Good morning', ['Good ', 'morning']],
])('breaks "%s" as a teacher would', (text, lines) => {
  const pen = createCanvas(1, 1).getContext('2d')
  // At 10px a Chinese character takes 10 of the 50, so five fit: the comma after 五 overhangs, and
  // a lone 六 pulls 五 down.
  pen.font = `10px "${kai()}"`
  expect(wrapText(pen, text, 50)).toEqual(lines)
})
