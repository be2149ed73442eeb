/*
 * Derives the card content of essay and word homework from one record type. The title falls back
 * from the name to the correction type's text and then to an empty string, and the type label
 * depends on the record's own type field.
 */
import { essayHomeworkType } from '@/api/homework/taskKind'
import type { HomeworkInfo } from '@/api/homework/tasks'
import { deadlineState } from '@/utils/text/time'
import { getHomeworkTypeName } from '@/utils/text/homeworkTypeName'
import { closed, submissionStats, inProgress, unpublished, createdTime } from './shared'
import type { TaskCardContent } from './cardContent'

/** Essay or word homework of a class. */
export function homeworkContent(homework: HomeworkInfo): TaskCardContent {
  // A missing submitNum is shown as blank rather than 0, so a total of 42 reads 已提交 /42.
  const { submitNum, totalNum, submitRate } = homework
  return {
    title: homework.name || homework.correctTypeStr || '',
    state: stateOf(homework),
    ...submissionStats(submitNum ?? '', totalNum, submitRate),
    time: createdTime(homework),
    type: typeOf(homework),
    exportable: Boolean(homework.correctedNum),
  }
}

function stateOf({ published, deadline }: HomeworkInfo) {
  if (!published) return unpublished
  // A missing or unreadable deadline does not count as late, so the homework stays 进行中.
  return deadlineState(deadline) === 'late' ? closed : inProgress
}

function typeOf({ type, questionInfo, correctType = '', correctTypeStr }: HomeworkInfo) {
  if (type === essayHomeworkType) {
    // A homework without a score has no question, which alone names the language here.
    if (!questionInfo) return '作文作业'
    return questionInfo.subject === 'Chinese' ? '语文作文作业' : '英语作文作业'
  }
  // Word homework is looked up by correctType, with the record's own text or the question's type
  // text handed over as the fallback name.
  return getHomeworkTypeName(correctType, correctTypeStr || questionInfo?.typeStr)
}
