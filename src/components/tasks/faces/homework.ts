/*
 * Derives a card's texts, state tag and graded count from an essay or word homework record. Absent
 * numbers get defaults, so the graded count is always a number for these kinds.
 */
import { essayHomeworkType } from '@/api/homework/taskKind'
import type { HomeworkInfo } from '@/api/homework/tasks'
import { deadlineState, getHomeworkTypeName } from '@/utils/app/appUtils'
import { closed, handedIn, underWay, unpublished, whenCreated } from './parts'
import type { TaskFace } from './taskFace'

/** Essay or word homework of a class. */
export function homeworkFace(homework: HomeworkInfo): TaskFace {
  // submitNum falls back to an empty string, which keeps an unknown count distinct from a real 0.
  const { submitNum, totalNum, submitRate, correctedNum } = homework
  return {
    title: homework.name || homework.correctTypeStr || '',
    state: stateOf(homework),
    ...handedIn(submitNum ?? '', totalNum, submitRate),
    time: whenCreated(homework),
    type: typeOf(homework),
    gradedNum: correctedNum ?? 0,
  }
}

function stateOf({ published, deadline }: HomeworkInfo) {
  // Checked first, so an unpublished homework never shows as closed, whatever its deadline.
  if (!published) return unpublished
  return deadlineState(deadline) === 'late' ? closed : underWay
}

function typeOf({ type, questionInfo, correctType = '', correctTypeStr }: HomeworkInfo) {
  if (type === essayHomeworkType) {
    return questionInfo?.subject === 'Chinese' ? '语文作文作业' : '英语作文作业'
  }
  // Reached for the types other than essay. An empty correctTypeStr also gives way to the
  // question's typeStr, because || is used.
  return getHomeworkTypeName(correctType, correctTypeStr || questionInfo?.typeStr)
}
