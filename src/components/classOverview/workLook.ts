import type { HomeworkPupil } from '@/api/homework/homework'
import { isGraded } from '@/components/records/recordState'

/** Homework graded by AI adds the last two: graded later, and commented on instead of scored. */
export type WorkStatus = HomeworkPupil['status'] | 'WaitingTemplate' | 'Commented'

/** How a pupil's cell shows the state of the work. */
export interface WorkLook {
  tone: 'plain' | 'missing' | 'running' | 'done' | 'failed'
  badge?: string
  /** In the place of a badge. */
  score?: number
  isReviewed?: boolean
}

const looks: Record<WorkStatus, WorkLook> = {
  UnSubmit: { tone: 'missing', badge: '去提交' },
  Uploaded: { tone: 'running', badge: '批改中' },
  WaitingTemplate: { tone: 'running', badge: '批改中' },
  Corrected: { tone: 'done', badge: '已批改' },
  Checked: { tone: 'done', badge: '已批改', isReviewed: true },
  Commented: { tone: 'done', badge: '已批改' },
  CorrectFailed: { tone: 'failed', badge: '批改失败' },
}

interface Work {
  status: WorkStatus
  userScore?: number | null
}

/**
 * Where scores are shown, a work without one keeps its badge; one that was commented on has neither.
 */
export function lookOf({ status, userScore }: Work, showsScores = false): WorkLook | undefined {
  const look = looks[status]
  if (showsScores && status === 'Commented') return { tone: 'done' }
  if (!showsScores || !isGraded({ status }) || userScore == null) return look
  return { ...look, badge: undefined, score: userScore }
}

export const isBeingGraded = ({ status }: Work) => looks[status]?.tone === 'running'
