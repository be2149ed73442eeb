/*
 * Loads one scan homework and keeps, as reactive state, its pupils and the ids of those who have
 * handed in. A load runs in order: the homework's details, then the pupils of its class, then the
 * hand-ins. The last two add to one shared set of ids, from which the roster is computed, and the
 * shown counts follow from the roster and the service's own counts. Registering a pupil extends
 * the same set, so loading and scanning agree on who is done.
 */
import { computed, reactive, ref, shallowReactive, shallowRef } from 'vue'
import { getPupils, type StudentRecord } from '@/api/classes/pupils'
import { failureMessage } from '@/api/failure'
import {
  getScanHomework,
  getScanSubmitInfo,
  registerHandIn,
  type ScanCounts,
} from '@/api/scanHomework/scanHomework'
import { requireList } from '@/utils/lists/listReplies'
import { mergeCounts, shownCounts } from './scanCounts'
import { ruleChoices, type ScanRuleChoice } from './scanRules'
import { submitInfoOf } from './submitInfo'

export interface ScanPupil {
  id: string
  no: string
  name: string
}

/** A scan homework with the pupils of its class, and who of them has handed in. */
export function useScanClass(homeworkId: string, givenTitle: string) {
  const title = ref(givenTitle)
  const isLoading = ref(false)
  const failure = ref('')
  const pupils = shallowRef<ScanPupil[]>([])
  /** The ids of those who have handed in. */
  const registered = shallowReactive(new Set<string>())
  const counts = shallowRef<ScanCounts>({})
  const choices = shallowRef<ScanRuleChoice[]>([])
  /** What the next hand-in is registered as. */
  const chosen = shallowRef<ScanRuleChoice>()
  // The latest load. `loadAll` turns a failed request into `failure`, so whoever awaits this goes
  // on with the pupils that are there.
  let loading = Promise.resolve()

  // Only ids of pupils in the class count: with pupils a to d, a set of a and x gives size 4,
  // submitted 1.
  const roster = computed(() => ({
    size: pupils.value.length,
    submitted: pupils.value.filter(({ id }) => registered.has(id)).length,
  }))
  const shown = computed(() => shownCounts(counts.value, roster.value))
  const merge = (given: ScanCounts) =>
    (counts.value = mergeCounts(counts.value, given, roster.value))

  async function loadAll() {
    if (!homeworkId) return
    isLoading.value = true
    failure.value = ''
    try {
      const homework = await getScanHomework(homeworkId)
      title.value = homework.title || title.value
      merge(homework)
      choices.value = ruleChoices(homework)
      // Each load goes back to the first choice; without choices, `register` sends null as the
      // item code.
      chosen.value = choices.value[0]
      if (homework.classId) {
        const records = requireList(await getPupils(homework.classId))
        for (const id of homework.submittedIds ?? []) registered.add(String(id))
        pupils.value = records.map(toPupil)
        await loadHandIns()
      }
    } catch (error) {
      console.warn(error)
      failure.value = failureMessage(error, '作业详情加载失败')
    } finally {
      isLoading.value = false
    }
  }

  /** Without them, the homework's own list of pupils must do. */
  async function loadHandIns() {
    try {
      const handedIn = submitInfoOf(await getScanSubmitInfo(homeworkId, '')).filter(
        ({ submitStatus, answerId }) => String(submitStatus) === '1' || answerId != null,
      )
      for (const { studentId, id } of handedIn) registered.add(String(studentId || id || ''))
      // Brings no new counts, but merges again now that the roster has grown.
      if (handedIn.length) merge({})
    } catch (error) {
      console.warn(error)
    }
  }

  /** Rejects when the service refuses. */
  async function register({ id }: ScanPupil) {
    const itemCode = chosen.value?.id ?? null
    const reply = await registerHandIn({ homeworkId, studentId: id, itemCode })
    // Added only after the service has accepted, so a pupil whose request failed can be registered
    // again.
    registered.add(id)
    merge(reply ?? {})
    // What the page has seen itself holds over the counts of the reply.
    const { total } = shown.value
    // Counted with the pupil just added. If a and b are in the set and the reply says 5 in total
    // and 1 submitted, the counts become 5, 2 and 3.
    const { submitted } = roster.value
    counts.value = {
      totalCount: total,
      submittedCount: submitted,
      notSubmittedCount: Math.max(0, total - submitted),
    }
  }

  const load = () => (loading = loadAll())
  void load()

  return reactive({
    title,
    isLoading,
    failure,
    load,
    choices,
    chosen,
    shown,
    register,
    isRegistered: (id: string) => registered.has(id),
    /** Waits for the class: the first code may be read before it has loaded. */
    async findPupil(id: string) {
      await loading
      return pupils.value.find((pupil) => pupil.id === id)
    },
  })
}

export type ScanClass = ReturnType<typeof useScanClass>

/**
 * Empty ids and 0 fall through to the next field; a third record without any becomes `student-2`.
 */
const toPupil = (record: StudentRecord, index: number): ScanPupil => ({
  id: String(record.id || record.studentId || record.studentNo || `student-${index}`),
  no: record.studentNo || record.no || '',
  name: record.name || record.studentName || '未命名学生',
})
