/*
 * Checks which stamps a score gets in each mode, comparing only the pictures' file names.
 */
import { expect, it } from 'vitest'
import { scoreStamps } from './scoreStamps'

// `constructor` is a name that every plain object inherits; it must not find a stamp.
it.each([
  [95, '', '9 5'],
  [' 10 ', 'QUALITY_SCORE', '1 0'],
  ['95.5', '', ''],
  ['a+', '', 'A加'],
  ['B', 'AB_SCORE', 'B'],
  ['B', ' numeric_score', ''],
  ['优秀', 'QUALITY_SCORE', '优'],
  ['差', '', '不及格'],
  ['良', 'AB_SCORE', ''],
  ['已阅', 'NUMERIC_SCORE', '已阅'],
  ['constructor', '', ''],
  [null, '', ''],
])('stamps %j in mode "%s" with "%s"', (score, mode, names) => {
  const stamps = scoreStamps(score, mode).map((path) => path.replace(/^.*\/(.+)\.png$/, '$1'))
  expect(stamps.join(' ')).toBe(names)
})
