/*
 * Checks what pupils would see of an unpublished task, for a running one and for an empty form.
 */
import { expect, it } from 'vitest'
import { pupilCheckin } from './pupilCheckin'

const now = new Date(2026, 2, 4, 18, 30).getTime()

it('shows the days of a running task: closed, open and to come', () => {
  const publishTime = new Date(2026, 2, 3, 7).getTime()
  const clockSettings = { targetDays: 3, weekdays: [1, 2, 3, 4, 5, 6, 7], publishTime, endDate: '' }
  const { state, days, openDays } = pupilCheckin({ clockSettings }, now)
  // The days are 3, 4 and 5 March. openDays counts the closed 3rd as well as the 4th, whereas
  // isOpen holds for the 4th alone.
  expect([state.name, openDays]).toEqual(['进行中', 2])
  expect(days.map((day) => day.state)).toEqual(['已关闭', '待打卡', '未开放'])
  expect(days.map(({ isOpen }) => isOpen)).toEqual([false, true, false])
})

it('shows an empty form when there is none', () => {
  expect(pupilCheckin({}, now)).toMatchObject({
    title: '未命名打卡',
    state: { name: '进行中' },
    classNames: '未选择班级',
    days: [],
  })
})
