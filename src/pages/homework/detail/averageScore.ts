/*
 * Tells from the graded pupils whether they make up half the class, and what their average is.
 */
import type { OverviewPupil } from '@/components/classOverview/usePupilList'
import { isGraded } from '@/components/records/recordState'

type Pupil = Pick<OverviewPupil, 'status' | 'userScore'>

/**
 * Half is rounded up, so five pupils need three. An empty class is excluded, as 0 >= 0 would hold.
 */
export const isHalfGraded = (pupils: Pupil[]) =>
  pupils.length > 0 && pupils.filter(isGraded).length >= Math.ceil(pupils.length / 2)

/** The average of the graded essays, rounded down. */
export function averageScore(pupils: Pupil[]): number {
  // A missing or unreadable score counts as 0 and still enlarges the divisor.
  const scores = pupils.filter(isGraded).map(({ userScore }) => Number(userScore) || 0)
  const sum = scores.reduce((total, score) => total + score, 0)
  return scores.length ? Math.floor(sum / scores.length) : 0
}
