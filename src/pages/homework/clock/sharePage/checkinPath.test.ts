/*
 * Checks that the ids given decide the page, that they are encoded, and that a day without a task
 * is ignored.
 */
import { expect, it } from 'vitest'
import { checkinPath } from './checkinPath'

it.each([
  ['1', '2', 'pages/checkin/submit/index?checkInId=1&checkInDayId=2'],
  ['1&a', '', 'pages/checkin/detail/index?checkInId=1%26a'],
  ['', '2', 'pages/index/index'],
])('leads with the task "%s" and the day "%s" to %s', (task, day, path) => {
  expect(checkinPath(task, day)).toBe(path)
})
