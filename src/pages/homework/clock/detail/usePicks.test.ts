/*
 * Checks that the teacher's picks survive a search but not a change of day, tab or class. A
 * stubbed service answers from three fixed pupils, and the real useDayPupils and usePicks run
 * together on top of it. Several list changes are not awaited, so the assertions see what the
 * synchronous watchers do before the new list arrives.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { CheckinSubmissionRow } from '@/api/checkin/checkinRecords'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { useDayPupils } from './useDayPupils'
import { usePicks } from './usePicks'

const pupils: CheckinSubmissionRow[] = [
  { studentId: '1', studentName: '小明', submissionId: 's1' },
  { studentId: '2', studentName: '小红', submissionId: 's2' },
  { studentId: '3', studentName: '小刚' },
]

async function startPicking() {
  stubService(({ body }) => {
    const { status, studentName } = body as { status: number; studentName: string }
    // Status 1 lists those with a submission, any other status lists 小刚 alone; the name filter
    // applies to both.
    const list = pupils.filter(
      (pupil) =>
        (status === 1) === Boolean(pupil.submissionId) && pupil.studentName!.includes(studentName),
    )
    return { code: 200, data: { list } }
  })
  const list = useDayPupils()
  const picks = usePicks(list)
  await list.show('7', { id: '1', checkinDate: '2026-03-02' })
  picks.start()
  picks.toggle(pupils[0])
  return { list, picks }
}

it('keeps who was picked while the teacher searches, and names all of them', async () => {
  const { list, picks } = await startPicking()
  list.keyword = '红'
  await list.load()
  // 小明 is no longer listed, yet s1 stays picked: the setter of ids merges the listed pupils with
  // those picked before.
  expect(picks.candidateIds).toEqual(['s2'])
  picks.toggle(pupils[1])
  expect([picks.ids, picks.names]).toEqual([
    ['s1', 's2'],
    ['小明', '小红'],
  ])
})

it('forgets them with another day, and ends with another tab or class', async () => {
  const { list, picks } = await startPicking()
  void list.show('7', { id: '2', checkinDate: '2026-03-03' })
  expect([picks.isOn, picks.ids]).toEqual([true, []])
  await flushPromises()
  picks.toggle(pupils[0])
  void list.chooseStatus(2)
  expect([picks.isOn, picks.ids]).toEqual([false, []])

  // Who is missing is not known yet.
  picks.start()
  expect([picks.isOn, dialogs.toast?.text]).toEqual([false, '正在加载，请稍候'])
  await flushPromises()
  picks.start()
  picks.toggle(pupils[2])
  // On this tab pupils are picked by studentId, as they have no submission.
  expect(picks.ids).toEqual(['3'])
  void list.show('8', { id: '9', checkinDate: '2026-03-02' })
  expect([picks.isOn, picks.ids]).toEqual([false, []])
})
