import type { GradedEssay } from '@/api/essays/essays'
import { formatTime } from '@/utils/text/time'
import type { PolishKind } from './polishVersions'

/** The grading report's file name, with the essay's name and submission date. */
export const reportFileName = (essay: GradedEssay, extension: 'pdf' | 'docx') =>
  `${prefix(essay)}_作文批改报告.${extension}`

export function polishFileName(essay: GradedEssay, { fileLabel }: PolishKind): string {
  const clock = formatTime(essay.createTime, 'hms')
  return `${prefix(essay)}_${clock}_${fileLabel}.docx`
}

const prefix = ({ correctResult: { name }, createTime }: GradedEssay) =>
  (name ? `${name}_` : '') + formatTime(createTime, 'MMDD')
