import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { CheckinSubmissionRow } from '@/api/checkin/checkinRecords'
import { toast } from '@/platform/dialogs'
import { toggled } from '@/utils/lists/toggled'
import type { DayPupils } from './useDayPupils'

export type Picks = ReturnType<typeof usePicks>

/** Pupils of a day whom the teacher picks, to do something for all of them at once. */
export function usePicks(list: DayPupils) {
  const isOn = ref(false)
  /** By the ids to send. Those picked before a search or a filter stay. */
  const picked = shallowRef(new Map<string, CheckinSubmissionRow>())

  /** Who has checked in is commented on; the others are checked in. Empty: cannot be picked. */
  const idOf = ({ studentId, submissionId }: CheckinSubmissionRow) =>
    (list.status === 1 ? submissionId : studentId) || ''

  const candidates = computed(() =>
    list.rows.map((pupil) => [idOf(pupil), pupil] as const).filter(([id]) => id),
  )

  const ids = computed({
    get: () => [...picked.value.keys()],
    set(wanted) {
      const pupils = new Map([...candidates.value, ...picked.value])
      picked.value = new Map(wanted.map((id) => [id, pupils.get(id)!]))
    },
  })

  function start() {
    // Nobody is not the same as a list that has not arrived.
    if (list.isLoading || list.failure) return toast(list.failure || '正在加载，请稍候')
    if (!candidates.value.length) {
      return toast(list.status === 1 ? '当前没有可批量点评的学生' : '当前没有未打卡的学生')
    }
    isOn.value = true
  }

  function stop() {
    isOn.value = false
    ids.value = []
  }

  function toggle(pupil: CheckinSubmissionRow) {
    const id = idOf(pupil)
    if (!id) return toast('该学生尚未打卡，不能批量点评')
    ids.value = toggled(ids.value, id)
  }

  // The ids belong to one day of one class, and to one tab.
  watch(() => [list.checkInId, list.status], stop, { flush: 'sync' })
  watch(
    () => list.day?.id,
    () => (ids.value = []),
    { flush: 'sync' },
  )

  return reactive({
    isOn,
    ids,
    names: computed(() => [...picked.value.values()].map(({ studentName }) => studentName ?? '')),
    /** All that can be picked of those listed. */
    candidateIds: computed(() => candidates.value.map(([id]) => id)),
    /** Undefined where there is nothing to pick. */
    isPicked: (pupil: CheckinSubmissionRow) =>
      isOn.value && idOf(pupil) ? picked.value.has(idOf(pupil)) : undefined,
    start,
    stop,
    toggle,
  })
}
