import { expect, it } from 'vitest'
import { pupilCheckin } from './pupilCheckin'

const now = new Date(2026, 2, 4, 18, 30).getTime()

it.each([
  ['at once', null, '进行中', [true, false]],
  ['later', new Date(2026, 2, 8, 7).getTime(), '未开始', [false, false]],
])('shows a task that starts %s', (_, publishTime, status, open) => {
  const clockSettings = { targetDays: 2, weekdays: [1, 2, 3, 4, 5, 6, 7], publishTime, endDate: '' }
  const checkin = pupilCheckin({ clockSettings }, now)
  expect(checkin.status).toBe(status)
  expect(checkin.days.map(({ isOpen }) => isOpen)).toEqual(open)
})

it('shows an empty form when there is none', () => {
  expect(pupilCheckin({}, now)).toMatchObject({
    title: '未命名打卡',
    status: '进行中',
    classNames: '未选择班级',
    days: [],
  })
})
