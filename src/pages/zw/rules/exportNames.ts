import type { GradedEssay } from '@/api/essays/essays'
import { formatDate, timeOf } from '@/utils/text/date'
import type { PolishKind } from './polishVersions'

/** The grading report. Names tell the essay and the day it was handed in. */
export const reportFileName = (essay: GradedEssay, extension: 'pdf' | 'docx') =>
  `${beginning(essay)}_作文批改报告.${extension}`

export function polishFileName(essay: GradedEssay, { fileLabel }: PolishKind): string {
  const time = new Date(timeOf(essay.createTime))
  const clock = `${time.getHours() % 12 || 12}${time.getMinutes()}${time.getSeconds()}`
  return `${beginning(essay)}_${clock}_${fileLabel}.docx`
}

const beginning = ({ correctResult: { name }, createTime }: GradedEssay) =>
  (name ? `${name}_` : '') + formatDate(createTime, 'mmdd')
