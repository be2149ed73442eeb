/*
 * Loads a graded work and the tabs of the other pupils, and joins both into what the result page
 * shows. `useGradedWorks` keeps the current work and its tab, and calls back into `getWork` and
 * `getNeighbours` for the data. These two share `homeworkId`, which a loaded work may fill in,
 * whereupon the tabs are fetched anew. The questions and the class's name for the pupil come
 * separately, so their failure doesn't take the work away.
 */
import { computed, ref, shallowReactive, watch } from 'vue'
import { failureMessage } from '@/api/failure'
import {
  getClassComparison,
  getQuestionVerdicts,
  getSmartResult,
} from '@/api/smartGrading/smartResults'
import { getSmartSubmitInfo, SubmitStatus } from '@/api/smartGrading/smartSubmissions'
import { getSmartWorks, type Flag, type SmartAnswerRecord } from '@/api/smartGrading/smartWorks'
import { useGradedWorks, type Neighbour } from '@/components/records/useGradedWorks'
import { hasResult } from '@/pages/homework/smart/hasResult'
import { readFlag } from '@/components/smartGrading/readFlag'
import { toast } from '@/platform/dialogs'
import { toQuestionRow, type QuestionRow } from './rules/questionRows'

/** The table of a work's questions, which may come later than the work itself. */
export interface Questions {
  /**
   * Missing while the request runs and also after it has failed; `hasFailed` tells the two apart.
   */
  rows?: QuestionRow[]
  hasFailed?: boolean
}

export interface SmartResult extends SmartAnswerRecord {
  /**
   * `getWork` throws for a record without a result, so readers needn't check for null.
   */
  correctResult: NonNullable<SmartAnswerRecord['correctResult']>
  questions: Questions
}

interface PupilTab extends Neighbour {
  /**
   * Used when the work itself names no student.
   */
  studentId?: string | null
  isExcellent?: Flag
}

/** As the page's address has them, decoded. */
interface Ids {
  answerId: string
  /**
   * Read only while no homework is known; without either id there are no tabs.
   */
  batchId: string
  homeworkId: string
}

/** The current result, with the other pupils of its homework or batch. `refresh` must call `load`. */
export function useSmartResult(ids: Ids, refresh: () => unknown) {
  const homeworkId = ref(ids.homeworkId)

  const works = useGradedWorks<SmartResult, PupilTab>({
    id: ids.answerId,
    getWork,
    // The ref is read at each call, so a homework that was found later replaces the batch as the
    // source.
    getNeighbours: () => (homeworkId.value ? getPupils(homeworkId.value) : getBatch(ids.batchId)),
    hasResult,
    refresh,
  })
  const { work, neighbours, activeIndex, nextIndex } = works

  async function getWork(id: string): Promise<SmartResult> {
    // Started before the record is awaited, so that both requests run side by side.
    const questions = loadQuestions(id)
    const record = await getSmartResult(id)
    const { correctResult } = record
    if (!correctResult) throw { msg: '这份作业还没有批改结果' }
    // The requested id comes after the spread, because tabs are compared with it as strings.
    const result = { ...record, id, correctResult, questions }
    // A work from a list of batches may belong to a homework all the same.
    const given = homeworkId.value ? '' : idIn(result, 'homeworkId')
    if (given) {
      // Must be set before the neighbours are loaded, as that call reads it. With batch 7 and no
      // homework, a work that names 'h' switches the tabs to the pupils of 'h'. Later works skip
      // this, since an id is then known.
      homeworkId.value = given
      void works.loadNeighbours()
    }
    return result
  }

  const tabOf = ({ id }: SmartResult) => neighbours.value.find((tab) => tab.id === id)

  const studentId = computed(() => {
    if (!work.value) return ''
    // Empty until the work or its tab has an id; the arrival of the tabs computes it again.
    return idIn(work.value, 'studentId') || String(tabOf(work.value)?.studentId ?? '')
  })
  /** The name that the class's list has for the pupil. */
  const listedName = ref<string | null>()
  // The cleanup runs before the next pupil's request, so a late reply for the previous one neither
  // sets a name nor shows an error.
  watch([homeworkId, studentId], async ([homework, student], _, onCleanup) => {
    let isCurrent = true
    onCleanup(() => (isCurrent = false))
    // Cleared at once, or the former pupil's name would stay on the new work.
    listedName.value = undefined
    if (!homework || !student) return
    try {
      const comparison = await getClassComparison(homework, student)
      if (isCurrent) listedName.value = comparison?.studentName
    } catch (error) {
      if (isCurrent) toast(failureMessage(error, '统计分析加载失败'))
    }
  })

  return {
    ...works,
    homeworkId,
    // The listed name belongs to the current work alone. Empty names are passed over too.
    nameOf(result: SmartResult): string {
      const listed = result.id === work.value?.id && listedName.value
      return listed || result.name || tabOf(result)?.name || result.correctResult.name || '当前学生'
    },
    // An explicit 0 in the result wins over a 1 on the tab, because only null and undefined fall
    // through.
    isExcellent: (result: SmartResult) =>
      readFlag(
        result.correctResult.isExcellent ?? result.isExcellent ?? tabOf(result)?.isExcellent,
      ),
    /** Switches to a neighbour, counted from the one that is being loaded. */
    step(by: number) {
      // Two quick steps from tab 0 lead to tab 2, as the second counts from tab 1, which is still
      // loading. An index beyond either end finds no tab and changes nothing.
      const next = (nextIndex.value ?? activeIndex.value) + by
      if (neighbours.value.length > 1 && neighbours.value[next]) activeIndex.value = next
    },
  }
}

function loadQuestions(id: string): Questions {
  // Returned empty and filled later; being reactive, it redraws the table when the rows arrive.
  const questions = shallowReactive<Questions>({})
  getQuestionVerdicts(id).then(
    (list) => (questions.rows = list.map(toQuestionRow)),
    () => (questions.hasFailed = true),
  )
  return questions
}

const idIn = (result: SmartResult, name: 'homeworkId' | 'studentId') =>
  String(result[name] ?? result.answer?.[name] ?? result.correctResult[name] ?? '')

/**
 * Asks for submitted works alone; a pupil without an answer id gets an empty one.
 */
async function getPupils(homeworkId: string): Promise<PupilTab[]> {
  const query = { studentName: '', type: 1, status: SubmitStatus.submitted }
  const { pupils } = await getSmartSubmitInfo(homeworkId, query)
  return pupils.map((pupil) => ({
    id: String(pupil.answerId ?? ''),
    name: pupil.studentName,
    status: pupil.status,
    studentId: pupil.studentId,
    isExcellent: pupil.isExcellent ?? pupil.correctResult?.isExcellent,
  }))
}

async function getBatch(batchId: string): Promise<PupilTab[]> {
  if (!batchId) return []
  const { works } = await getSmartWorks(batchId)
  return works.map(({ id, name, status, studentId, isExcellent }) => ({
    id: String(id),
    name,
    status,
    studentId,
    isExcellent,
  }))
}
