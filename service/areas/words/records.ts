import type { AnswerImage, EssayStatus } from '@/api/essays/essays'
import { latestFirst } from '@service/core/paging'
import type { State } from '@service/core/state'
import { allHomework } from '@service/school/homework/homework'
import type { TeacherContext } from '@service/school/teachers'
import { defineBatchKind } from '@service/school/works/batches'
import type { Exercise, ExerciseWork } from '@service/school/works/exercises'
import type { Grader } from '@service/school/works/grading'
import { allBatches, defineWorks } from '@service/school/works/works'
import { giveVerdicts, type AskedSheet } from './verdicts'

/** A pupil's sheet of a word exercise. */
export interface WordWork extends ExerciseWork, Pick<AskedSheet, 'words'> {
  status: EssayStatus
  /** The type of word exercise. */
  quesType: string
  /** Kept by `markedPages`. */
  marked?: { verdicts: string; pages: AnswerImage[] }
}

export const wordWorks = defineWorks<WordWork>()

/** Sheets are graded in one of two ways, which have pages and calls of their own. */
export type Generation = 1 | 2

export interface WordBatchDetails extends Exercise {
  generation: Generation
  /** Empty: the default standard. */
  questionId: string
  /** What was sent to it, to notice when it comes a second time. */
  fingerprints?: string[]
}

export const wordBatches = defineBatchKind<WordBatchDetails>({
  name: 'FreeWord',
  label: '字词自由批改',
  order: 30,
  works: wordWorks,
  describe: ({ correctType, correctTypeStr, questionName, questionId, subject }) => ({
    correctType,
    correctTypeStr,
    questionName,
    questionId,
    subject,
  }),
})

/** Those in which sheets of one question were graded, the latest first. */
export const batchesOf = (call: TeacherContext, quesId: string) =>
  wordBatches
    .ownedBy(call)
    .filter(({ details }) => details.questionId === quesId)
    .sort(latestFirst)

export const wordGrader: Grader<WordWork> = {
  name: '字词',
  grade: giveVerdicts,
  resultPage(sheet, state) {
    const { id, batchId, homeworkId } = sheet
    if (generationOf(state, sheet) === 1) return `/pages/zc/result/index?answerId=${id}`
    const place = homeworkId ? `homeworkId=${homeworkId}` : `batchId=${batchId}`
    return `/pages/zc/result/indexV1?id=${id}&${place}`
  },
}

/** A sheet is graded as its homework or its batch says. */
function generationOf(state: State, { homeworkId, batchId }: WordWork): Generation {
  const group = allHomework(state).get(homeworkId) ?? allBatches(state).get(batchId)
  return (group!.details as { generation: Generation }).generation
}
