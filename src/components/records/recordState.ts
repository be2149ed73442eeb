import type { BatchKind } from '@/api/home/gradingBatches'

export interface RecordState {
  label: string
  tone: 'running' | 'done' | 'failed' | 'plain'
}

const state = (label: string, tone: RecordState['tone']): RecordState => ({ label, tone })

const grading = state('批改中', 'running')
const failed = state('批改失败', 'failed')

/** Essays and word exercises; any other status counts as graded. */
const states: Record<string, RecordState> = { Uploaded: grading, CorrectFailed: failed }
const graded = state('批改完成', 'done')

const smartStates: Record<string, RecordState> = {
  Uploaded: grading,
  WaitingTemplate: state('解析范本中', 'running'),
  Manual_Correcting: state('人工批改中', 'running'),
  AI_Corrected: state('AI已批改', 'done'),
  Corrected: state('已批改', 'done'),
  Checked: state('已审核', 'done'),
  Commented: state('已点评', 'done'),
  CorrectFailed: failed,
  UnSubmit: state('未提交', 'plain'),
  Submitted: state('已提交', 'plain'),
  Detected: state('已检测', 'plain'),
}

/** The label and tone of a work's status tag. */
export function recordState(kind: BatchKind, status = ''): RecordState {
  if (kind !== 'smart') return states[status] ?? graded
  return smartStates[status] ?? state(status || '未知状态', 'plain')
}

/** Whether a work has a result. Only homework marked by the AI is commented on. */
export const isGraded = ({ status }: { status: string }) =>
  ['Corrected', 'Checked', 'Commented'].includes(status)

/** Whether the status can no longer change, short of regrading. */
export const isFinal = (status: string) => isGraded({ status }) || status === 'CorrectFailed'
