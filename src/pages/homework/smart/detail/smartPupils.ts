import { SubmitStatus, type SmartPupilRecord } from '@/api/smartGrading/smartSubmissions'
import type { OverviewPupil, PupilTab } from '@/components/classOverview/usePupilList'
import { isFinal } from '@/components/records/recordState'
import { hasResult } from '@/pages/homework/smart/hasResult'
import { readFlag } from '@/components/smartGrading/readFlag'
import { addressesOf, thumbnailsOf } from '@/components/smartGrading/referencePictures'

export interface SmartPupil extends OverviewPupil {
  isExcellent: boolean
  /** The graded pages, and small copies of them. */
  pictures: string[]
  thumbnails: string[]
}

export function toSmartPupil(record: SmartPupilRecord): SmartPupil {
  const { studentId, studentName, studentNo, answerId, status, isExcellent, correctResult } = record
  return {
    id: studentId,
    name: studentName,
    studentNo,
    answerId: status === 'UnSubmit' ? undefined : answerId,
    // For those that it doesn't know, the cell has neither a colour nor a badge.
    status: status as OverviewPupil['status'],
    userScore: scoreOf(correctResult?.scoring_summary?.score),
    isExcellent: readFlag(isExcellent),
    pictures: addressesOf(correctResult?.userImgAnswerList),
    thumbnails: thumbnailsOf(correctResult?.userImgAnswerList),
  }
}

/** Homework may be graded without scores. */
export const scoreOf = (score?: number | string | null) =>
  score == null || score === '' ? null : Number(score)

export const pupilTabs: PupilTab[] = [
  { name: '全部', type: SubmitStatus.all, showsScores: false, canAdd: true },
  { name: '已上传', type: SubmitStatus.submitted, showsScores: false },
  { name: '待上传', type: SubmitStatus.notSubmitted, showsScores: false, withoutWorks: true },
  {
    name: '显示成绩',
    type: SubmitStatus.submitted,
    showsScores: true,
    shows: (pupil) => isGradedStatus(pupil),
  },
]

/** The works of these pupils; the service may have left out an id. */
export const answerIdsOf = (pupils: Array<Pick<SmartPupil, 'answerId'>>) =>
  pupils.flatMap(({ answerId }) => answerId || [])

/** The tab whose pupils the sheets offer for selection. */
export const submittedTab = 1
export const missingTab = 2

/* Three meanings of "graded". */

export const isExcellentEligible: (pupil: Pick<SmartPupil, 'status'>) => boolean = hasResult

/** Grading is over, even if it has failed. */
export const isGradedStatus = (pupil: Pick<SmartPupil, 'status'>) =>
  hasResult(pupil) || isFinal(pupil.status)

/** For exports, regrading and reviews. */
export const isBatchSelectable = ({ status }: Pick<SmartPupil, 'status'>) =>
  isFinal(status) && status !== 'Commented'
