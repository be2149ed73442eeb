/*
 * Sends a batch's progress and deletion calls to one of three groups of service paths. `batchKind`
 * reduces `correctType` to a key, a path table turns the key into a route, and the batch's id
 * fills in `:id`.
 */
import { apiClient } from '@/api/apiClient'
import type { GradingBatch, GradingProgress } from '@/api/homework/tasks'

/* The progress and deletion of a `GradingBatch`, whatever kind of work it holds. */

export type BatchKind = 'essay' | 'smart' | 'word'

export function batchKind({ correctType }: Pick<GradingBatch, 'correctType'>): BatchKind {
  // A missing or empty type counts as an essay; without this test first, it would end up as 'word'
  // below.
  if (!correctType || correctType === 'Zw') return 'essay'
  // Every other unlisted value becomes 'word' too, without an error.
  return correctType === 'SmartHomework' ? 'smart' : 'word'
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/record/info/batch/:id': { reply: GradingProgress }
    'DELETE /user/record/info/batch/:id': { again: 'same' }

    'GET /user/smartGrading/record/batch/progress/:id': { reply: GradingProgress }
    'DELETE /user/smartGrading/record/batch/:id': { again: 'same' }

    'GET /user/zc/v2/record/batchProgress/:id': { reply: GradingProgress }
    'DELETE /user/zc/v2/record/deleteBatch/:id': { again: 'same' }
  }
}

/**
 * `as const` keeps the paths as literal types instead of widening them to string.
 */
const progressPaths = {
  essay: '/user/record/info/batch/:id',
  smart: '/user/smartGrading/record/batch/progress/:id',
  word: '/user/zc/v2/record/batchProgress/:id',
} as const

/**
 * For essays the path equals the progress one, so only the HTTP method tells reading from
 * deleting.
 */
const deletionPaths = {
  essay: '/user/record/info/batch/:id',
  smart: '/user/smartGrading/record/batch/:id',
  word: '/user/zc/v2/record/deleteBatch/:id',
} as const

/** Code 1002: the batch has been deleted. */
export const getBatchProgress = (batch: GradingBatch) =>
  apiClient.get(progressPaths[batchKind(batch)], { id: batch.id })

export const deleteBatch = (batch: GradingBatch) =>
  apiClient.delete(deletionPaths[batchKind(batch)], { id: batch.id })
