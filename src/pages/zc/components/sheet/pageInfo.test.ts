/*
 * Checks the measures of a page 360 pixels wide: 360 × 1.4142 gives the height 509.112.
 */
import { expect, it } from 'vitest'
import { measurePage } from './pageInfo'

it('measures a page by its width', () => {
  const { pageHeight, unitWidth, unitHeight } = measurePage(360)
  expect(pageHeight).toBeCloseTo(509.112)
  expect(unitWidth).toBeCloseTo(360 / 210)
  expect(unitHeight).toBeCloseTo(509.112 / 297)
})
