/*
 * Builds the card content for hand-marked homework, which AI-graded homework also takes as its
 * base. Missing names and counts get defaults, and the state follows from publication, deadline
 * and outstanding works.
 */
import { TaskKind } from '@/api/homework/taskKind'
import type { SmartHomeworkInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { deadlineState } from '@/utils/text/time'
import { getHomeworkTypeName } from '@/utils/text/homeworkTypeName'
import { closed, submissionStats, inProgress, unpublished, createdTime } from './shared'
import type { TaskCardContent } from './cardContent'

/** Homework that the teacher marks by hand. */
export function commonHomeworkContent(homework: SmartHomeworkInfo): TaskCardContent {
  const { name, submitNum, totalNum, submitRate, correctType } = homework
  return {
    title: name || taskKinds[TaskKind.commonHomework].name,
    state: stateOf(homework),
    ...submissionStats(submitNum ?? 0, totalNum, submitRate),
    time: createdTime(homework),
    type: getHomeworkTypeName(
      correctType || 'NormalHomework',
      taskKinds[TaskKind.commonHomework].name,
    ),
  }
}

/** No state tag when every pupil has submitted before the deadline. */
function stateOf({ publishStatus, deadline, unSubmitNum }: SmartHomeworkInfo) {
  // Must come before the deadline check, or an unpublished homework with a past deadline would
  // show 已截止.
  if (publishStatus === 'Un_Publish') return unpublished
  if (deadlineState(deadline) === 'late') return closed
  // With 3 works outstanding the tag is 进行中; with 0, or with no number at all, there is none.
  return publishStatus === 'Published' && unSubmitNum ? inProgress : undefined
}
