/*
 * Checks the wording, the limits and the completion of a check-in schedule.
 */
import { expect, it } from 'vitest'
import { endText, scheduleFault, scheduleIn, scheduleText } from './schedule'

/**
 * Without a record this is a valid schedule: 21 times, every day, at once. The fault cases change
 * one field of it, so one fault shows at a time.
 */
const schedule = scheduleIn()

it('says when a task runs', () => {
  expect(scheduleText(schedule)).toBe('每天，共21次')
  expect(scheduleText({ ...schedule, weekdays: [1, 3, 5] })).toBe('每周一、三、五，共21次')
  expect(['2026-04-09', ''].map(endText)).toEqual(['至4月9日结束', ''])
})

it.each([
  [{ targetDays: 0 }, '请设置打卡天数'],
  [{ targetDays: 151 }, '打卡天数最多150天'],
  [{ weekdays: [] }, '请至少选择一个打卡的星期'],
  [{ targetDays: 150 }, undefined],
])('finds what is wrong with %o', (changes, fault) => {
  expect(scheduleFault({ ...schedule, ...changes })).toBe(fault)
})

it('completes a stored schedule', () => {
  expect(scheduleIn({ targetDays: 30 })).toEqual({ ...schedule, targetDays: 30 })
  // 0 and an empty list count as missing, so both get the values of a new schedule.
  expect(scheduleIn({ targetDays: 0, weekdays: [] })).toEqual({
    targetDays: 21,
    weekdays: [1, 2, 3, 4, 5, 6, 7],
    publishTime: null,
  })
})
