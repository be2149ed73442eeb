import type { ScoreSetting } from '@/api/smartGrading/smartHomework'
import type { State } from '@service/core/state'
import { classes, labelOfClass, pupilsOf, type Pupil } from '@service/school/classes'
import type { Homework } from '@service/school/homework/homework'
import { worksByPupil } from '@service/school/works/intake'
import { isGraded } from '@service/school/works/works'
import { correctRateOf, type GradedQuestion } from './questions'
import { smartWorks } from './records'

/** What a graded pupil has reached. Reports, lists and spreadsheets are computed from these. */
export interface PupilResult {
  pupil: Pupil
  answerId: string
  questions: GradedQuestion[]
  scoreSetting: ScoreSetting
  correctRate: number
  /** None where the homework isn't scored, like the next two. */
  score?: number
  maxScore?: number
  /** Equal scores share a place. */
  rank?: number
}

/** The graded pupils of a homework, in the order of the roster. */
export function resultsOf(state: State, homework: Homework): PupilResult[] {
  const results = worksByPupil(state, homework, smartWorks).flatMap(({ pupil, work }) => {
    if (!work?.questions || !isGraded(work)) return []
    const { id: answerId, questions, scoreSetting, correctResult } = work
    const { score, max_score: maxScore } = correctResult?.scoring_summary ?? {}
    return {
      pupil,
      answerId,
      questions,
      scoreSetting,
      correctRate: correctRateOf(questions),
      score: score === undefined || score === null ? undefined : Number(score),
      maxScore: Number(maxScore) || undefined,
    }
  })
  const rankOf = (score?: number) =>
    score === undefined
      ? undefined
      : 1 + results.filter((other) => (other.score ?? -1) > score).length
  return results.map((result) => ({ ...result, rank: rankOf(result.score) }))
}

export const toPupil = ({ id, name, studentNo }: Pupil) => ({
  studentId: id,
  studentName: name,
  studentNo,
})

/** The roster; pupils without a graded work have no figures. */
export function scoreListOf(state: State, homework: Homework) {
  const results = resultsOf(state, homework)
  const className = labelOfClass(classes(state).get(homework.classId)!)
  return {
    showScore: results.some(({ score }) => score !== undefined),
    className,
    homeworkName: homework.name,
    rows: pupilsOf(state, homework.classId).map((pupil) => {
      const result = results.find((other) => other.pupil.id === pupil.id)
      return {
        ...toPupil(pupil),
        className,
        correctRate: result?.correctRate ?? null,
        score: result?.score ?? null,
        classRank: result?.rank ?? null,
        absent: !result,
      }
    }),
  }
}
