import type { LinkedQuestion } from '@/components/words/publishing/linkedQuestion'

/** Sheets that were photographed for a question are offered on either page that takes them. */
export const sheetsOf = (questionId: string) => `question ${questionId}`

/** What they are graded by. Each page knows a part of it. */
export interface SheetsForm {
  /** Missing for the default standard. */
  question?: LinkedQuestion
  /** The question that they were photographed for is still to be loaded. */
  awaitsQuestion?: boolean
  options?: { grade: string | null; enableComment: boolean }
  continuesLatest?: boolean
}

/** Another question, or none, may have been chosen for them since. */
export const areGradedBy = ({ question, awaitsQuestion = true }: SheetsForm, questionId: string) =>
  awaitsQuestion || question?.id === questionId
