/*
 * Checks which pictures draw a score and that the component still reads as text.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { scoreDigits } from './scoreDigits'
import ScoreDigits from './ScoreDigits.vue'

// The sum checks that floating-point errors are rounded away; whatever isn't a number is drawn as
// 0.
it.each([
  [95.5, '9 5 dot 5'],
  [88.25, '8 8 dot 2 5'],
  [100, '1 0 0'],
  [0.5, '0 dot 5'],
  ['76', '7 6'],
  [29.9 + 59.7, '8 9 dot 6'],
  [0, '0'],
  ['', '0'],
  [undefined, '0'],
  ['缺考', '0'],
])('draws the score %s as %s', (score, pictures) => {
  expect(scoreDigits(score).join(' ')).toBe(pictures)
})

it('reads a drawn score as text', () => {
  const score = mount(ScoreDigits, { props: { score: 95.5 } })
  expect(score.attributes('aria-label')).toBe('95.5分')
})
