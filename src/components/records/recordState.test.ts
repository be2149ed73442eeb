/*
 * Checks the label and tone for each kind of work, and which statuses end the grading.
 */
import { expect, it } from 'vitest'
import type { BatchKind } from '@/api/home/gradingBatches'
import { isFinal, recordState, type RecordState } from './recordState'

// "Archived" is in neither table: an essay then counts as graded, while smart homework shows the
// status itself as a plain label.
it.each<[BatchKind, string | undefined, RecordState['tone'], string]>([
  ['essay', 'Uploaded', 'running', '批改中'],
  ['essay', 'Corrected', 'done', '批改完成'],
  ['word', 'Checked', 'done', '批改完成'],
  ['essay', 'Archived', 'done', '批改完成'],
  ['word', 'CorrectFailed', 'failed', '批改失败'],
  ['smart', 'CorrectFailed', 'failed', '批改失败'],
  ['smart', 'WaitingTemplate', 'running', '解析范本中'],
  ['smart', 'AI_Corrected', 'done', 'AI已批改'],
  ['smart', 'Submitted', 'plain', '已提交'],
  ['smart', 'Archived', 'plain', 'Archived'],
  ['smart', undefined, 'plain', '未知状态'],
])('%s, %s: %s', (kind, status, tone, label) => {
  expect(recordState(kind, status)).toEqual({ label, tone })
})

it('counts only final statuses as the end of the grading', () => {
  const running = ['Uploaded', 'WaitingTemplate', 'AI_Corrected', 'Manual_Correcting']
  const final = ['Corrected', 'Checked', 'Commented', 'CorrectFailed']
  // The filter keeps the order, so equality also proves that no running status passes, not even
  // "AI_Corrected", whose tone is "done".
  expect([...running, ...final].filter(isFinal)).toEqual(final)
})
