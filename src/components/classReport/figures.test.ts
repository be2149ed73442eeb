/*
 * Pins down how one raw value, be it a number, text, null or left out, reads as a count, a rate, a
 * first number and a bar width, and how averages and tier bounds treat the same gaps.
 */
import { expect, it } from 'vitest'
import {
  average,
  barWidth,
  firstNumber,
  formatCount,
  formatPercent,
  formatRateRange,
} from './figures'

it.each([
  // value, as a count, as a rate, as the first number, width of the bar
  [0.5, '0.5', '50%', 0.5, 50],
  [0.12345, '0.12345', '12.3%', 0.12345, 12.345],
  [0.2875, '0.2875', '28.8%', 0.2875, 28.75],
  [0.9999, '0.9999', '100%', 0.9999, 99.99],
  [1.2, '1.2', '100%', 1.2, 100],
  [-1, '-1', '0%', -1, 0],
  [0, '0', '0%', 0, 0],
  [' 0.25 ', ' 0.25 ', '25%', 0.25, 25],
  ['', '--', '0%', null, 0],
  [null, '--', '0%', null, 0],
  [undefined, '--', '--', null, 0],
  ['缺考', '缺考', '--', null, 0],
  [{}, '[object Object]', '--', null, 0],
])('reads %j as the count %s and the rate %s', (value, count, rate, first, width) => {
  expect(formatCount(value)).toBe(count)
  expect(formatPercent(value)).toBe(rate)
  expect(firstNumber(value)).toBe(first)
  // The fallback 7 steps in only where the value gives no number: 0 stays 0, while blank text and
  // null yield to it.
  expect(firstNumber(value, 7)).toBe(first ?? 7)
  expect(barWidth(value)).toBeCloseTo(width)
})

it('counts null as 0 in an average, and leaves out what is missing', () => {
  // Three values count, 1, 0 and 0.5, so the sum of 1.5 is divided by 3.
  expect(average([1, null, undefined, '0.5', '缺考'])).toBe(0.5)
  expect(average([undefined])).toBeNull()
})

// A null bound empties the text, although null reads as 0 in a rate.
it.each([
  [{ minRate: 0.8, maxRate: 1 }, '[80%, 100%]'],
  [{ minRate: '0.6', maxRate: 0.8 }, '[60%, 80%)'],
  [{ minRate: 0, maxRate: 0.555 }, '[0%, 55.5%)'],
  [{ minRate: null, maxRate: 1 }, ''],
  [{ minRate: 0.5 }, ''],
])('shows the bounds %j as "%s"', (tier, text) => expect(formatRateRange(tier)).toBe(text))
