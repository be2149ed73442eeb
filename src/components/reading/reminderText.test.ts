/*
 * Pins down the copied reminder line by line, and the short form of a reading time.
 */
import { expect, it } from 'vitest'
import { readingTime, reminderText } from './reminderText'

it('names those whose parents have not read it', () => {
  const lines = reminderText('班级评语通知', ['李明', '王芳']).split('\n')
  expect(lines).toHaveLength(6)
  expect([lines[0], lines[2], lines[3]]).toEqual([
    '【班级评语通知】',
    '有以下2位成员未查收：',
    '李明、王芳',
  ])
  expect(lines[1]).toHaveLength(29)
})

// The parts are cut out of the text, so no time zone shifts them. Other text stays as it is; empty
// or null becomes a hyphen.
it.each([
  ['2026-03-05T08:09:10.123Z', '03-05 08:09'],
  ['2026-03-05 08:09:10', '03-05 08:09'],
  ['昨天', '昨天'],
  ['', '-'],
  [null, '-'],
])('shows the reading time %j as %s', (time, expected) => {
  expect(readingTime(time)).toBe(expected)
})
