/*
 * Adapts the content of hand-marked homework to AI-graded homework. The counts and time are
 * inherited, while the title, type label and graded count are set anew.
 */
import { TaskKind } from '@/api/homework/taskKind'
import type { SmartHomeworkInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { getHomeworkTypeName } from '@/utils/app/appUtils'
import { commonHomeworkFace } from './commonHomework'
import { underWay } from './parts'
import type { TaskFace } from './taskFace'

/** Homework that is graded by AI. */
export function smartHomeworkFace(homework: SmartHomeworkInfo): TaskFace {
  const { name, publishStatus, deadline, correctType, correctNum } = homework
  // The inherited properties must come first, or they would overwrite the ones below. The state is
  // replaced only for published homework without a deadline, which would otherwise lose its tag
  // once nobody is left to submit.
  return {
    ...commonHomeworkFace(homework),
    title: name || taskKinds[TaskKind.smartHomework].name,
    // Without a deadline pupils can go on handing in.
    ...(publishStatus === 'Published' && !deadline && { state: underWay }),
    type: getHomeworkTypeName(
      correctType || 'SmartHomework',
      taskKinds[TaskKind.smartHomework].name,
    ),
    gradedNum: correctNum ?? 0,
  }
}
