/*
 * Builds download names from an essay's name, its day and a label; a polished version also carries
 * the time of day.
 */
import type { GradedEssay } from '@/api/essays/essays'
import { joined, nameAndDay } from '@/utils/exports/fileNames'
import { formatTime } from '@/utils/text/time'
import type { PolishKind } from './polishVersions'

/** The grading report's file name, with the essay's name and submission date. */
export const reportFileName = (essay: GradedEssay, extension: 'pdf' | 'docx') =>
  `${joined(nameAndDayOf(essay), '作文批改报告')}.${extension}`

export function polishFileName(essay: GradedEssay, { fileLabel }: PolishKind): string {
  // The pattern has no separators or padding and uses a 12-hour clock, so 14:07:09 becomes 279.
  const clock = formatTime(essay.createTime, 'hms')
  return `${joined(nameAndDayOf(essay), clock, fileLabel)}.docx`
}

const nameAndDayOf = ({ correctResult: { name }, createTime }: GradedEssay) =>
  nameAndDay(name, createTime)
