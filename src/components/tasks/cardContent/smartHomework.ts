/*
 * Builds the card content of AI-graded homework by taking that of hand-marked homework and
 * overriding what differs: the title, the type, the export flag and, in one case, the state.
 */
import { TaskKind } from '@/api/homework/taskKind'
import type { SmartHomeworkInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { getHomeworkTypeName } from '@/utils/text/homeworkTypeName'
import { commonHomeworkContent } from './commonHomework'
import { inProgress } from './shared'
import type { TaskCardContent } from './cardContent'

/** Homework that is graded by AI. */
export function smartHomeworkContent(homework: SmartHomeworkInfo): TaskCardContent {
  const { name, publishStatus, deadline, correctType } = homework
  // The order matters, since later properties replace those from the spread. When the state
  // condition fails, spreading false adds nothing and the inherited state remains.
  return {
    ...commonHomeworkContent(homework),
    title: name || taskKinds[TaskKind.smartHomework].name,
    // Without a deadline pupils can go on handing in.
    ...(publishStatus === 'Published' && !deadline && { state: inProgress }),
    type: getHomeworkTypeName(
      correctType || 'SmartHomework',
      taskKinds[TaskKind.smartHomework].name,
    ),
    exportable: Boolean(homework.correctNum),
  }
}
