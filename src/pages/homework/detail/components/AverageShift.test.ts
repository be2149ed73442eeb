/*
 * Presses the button of the average adjustment and checks that it opens only when at least half
 * the class is graded, as the service's reply has it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import type { PupilList } from '@/components/classOverview/usePupilList'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import AverageShift from './AverageShift.vue'

// The toast outlasts a test, and the second case expects none.
beforeEach(() => (dialogs.toast = undefined))

it.each([
  { graded: 1, of: 3, says: '一半学生上传批改后才可以调整平均分喔', average: false },
  { graded: 2, of: 3, says: undefined, average: true },
])('with $graded of $of graded, whoever is listed: opens $average', async (given) => {
  const students = Array.from({ length: given.of }, (_, index) =>
    index < given.graded ? { status: 'Corrected', userScore: 27 } : { status: 'UnSubmit' },
  )
  stubService(() => ({ code: 200, data: { students } }))
  // The list contradicts the reply: one graded of one where the class has one of three, and nobody
  // where it has two of three. Going by the list would fail both cases.
  const list = { homeworkId: '7', pupils: given.average ? [] : students.slice(0, 1) }
  const shift = mount(AverageShift, {
    props: { list: list as unknown as PupilList, fullScore: 30 },
  })
  await shift.get('button').trigger('click')
  await flushPromises()
  expect(dialogs.toast?.text).toBe(given.says)
  expect(shift.text().includes('27 分')).toBe(given.average)
})
