/** The stage that the service's own grading standard of a grade is named after. */
export function stageOf(grade?: string | null): string {
  if (/^GRADE_[1-6]$/.test(grade ?? '')) return '小学'
  if (/^GRADE_[7-9]$/.test(grade ?? '')) return '中考'
  return /^SENIOR(_[23])?$/.test(grade ?? '') ? '高考' : ''
}
