import type { GradedEssay } from '@/api/essays/essays'
import { formatTime } from '@/utils/text/time'
import type { PolishKind } from './polishVersions'

/** The grading report's file name, with the essay's name and submission date. */
export const reportFileName = (essay: GradedEssay, extension: 'pdf' | 'docx') =>
  `${joined(nameAndDay(essay), '作文批改报告')}.${extension}`

export function polishFileName(essay: GradedEssay, { fileLabel }: PolishKind): string {
  const clock = formatTime(essay.createTime, 'hms')
  return `${joined(nameAndDay(essay), clock, fileLabel)}.docx`
}

const nameAndDay = ({ correctResult: { name }, createTime }: GradedEssay) =>
  joined(name, formatTime(createTime, 'MMDD'))

const joined = (...parts: Array<string | null | undefined>) => parts.filter(Boolean).join('_')
