import { essayHomework, type EssayDetails } from '@service/areas/essays/homework'
import { essays, type StoredEssay } from '@service/areas/essays/records'
import type { State } from '@service/core/state'
import type { Pupil } from '@service/school/classes'
import type { Homework } from '@service/school/homework/homework'
import { rate, schemeOf } from '@service/school/scoreLevels'
import { worksByPupil } from '@service/school/works/intake'
import { isGraded } from '@service/school/works/works'

export type EssayHomework = Homework<EssayDetails>

export interface GradedPupil {
  pupil: Pupil
  essay: StoredEssay
}

export const findEssayHomework = essayHomework.find

/** The pupils of the class whose essays are graded, in the order of the roster. */
export const gradedPupils = (state: State, homework: EssayHomework): GradedPupil[] =>
  worksByPupil(state, homework, essays).flatMap(({ pupil, work }) =>
    work && isGraded(work) ? [{ pupil, essay: work }] : [],
  )

export interface ScoreLevel {
  name: string
  members: GradedPupil[]
  /** Of the scored essays, in percent with up to two decimals. */
  percentage: number
}

/** Every level of the teacher's rating scheme; none while no essay has a score. */
export function scoreLevels(state: State, homework: EssayHomework): ScoreLevel[] {
  const scheme = schemeOf(state, homework.creatorId)
  const scored = gradedPupils(state, homework).flatMap((member) => {
    const { userScore, score } = member.essay.correctResult!
    if (userScore === null || !score) return []
    return [{ member, level: rate(scheme, userScore, score).scoreLevel }]
  })
  if (!scored.length) return []
  return scheme.items.map(({ name }) => {
    const members = scored.filter(({ level }) => level === name).map(({ member }) => member)
    return { name, members, percentage: percent(members.length, scored.length) }
  })
}

export const percent = (part: number, whole: number) =>
  whole ? Math.round((part / whole) * 10_000) / 100 : 0
