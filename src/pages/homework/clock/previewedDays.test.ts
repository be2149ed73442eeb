import { expect, it } from 'vitest'
import { previewedDays } from './previewedDays'

it('closes a day at midnight, also for those who are late', () => {
  const clockSettings = { targetDays: 0, weekdays: [1], publishTime: null, endDate: '' }
  const wednesday = new Date(2026, 2, 4, 18, 30).getTime()
  expect(previewedDays({ clockSettings }, 0, wednesday)).toEqual([])
  expect(previewedDays({ clockSettings, allowLateSubmit: true }, 1, wednesday)).toEqual([
    {
      id: 'preview-day-1',
      checkinDate: '2026-03-09',
      deadlineTime: '2026-03-09 23:59:59',
      lateDeadlineTime: '2026-03-09 23:59:59',
      dayIndex: 1,
    },
  ])
})
