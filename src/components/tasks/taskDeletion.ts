/*
 * Picks the texts for deleting a task by its kind, and tells whether the reply's data decides over
 * success. Lists outside a class get the table's own object. A class's list gets a changed copy
 * for some kinds, so the objects that several kinds share stay as they are.
 */
import { TaskKind, type ClassTaskKind } from '@/api/homework/taskKind'
import type { HomeworkTaskItem } from '@/api/homework/tasks'

interface Deletion {
  title: string
  content: string
  done: string
  /** The reply's `data` is falsy when the deletion failed. */
  checksReply?: boolean
}

const homework: Deletion = {
  title: '温馨提示',
  content: '是否确认删除该作业，删除后该作业下的作业提交记录将不可恢复',
  done: '删除成功',
}

const smartHomework: Deletion = {
  title: '确认删除当前作业？',
  content: '删除后该作业下的提交记录将不可恢复，请确认',
  done: '已删除',
  checksReply: true,
}

const taskDeletion: Record<ClassTaskKind, Deletion> = {
  [TaskKind.essayHomework]: homework,
  [TaskKind.wordHomework]: homework,
  [TaskKind.scoreSheet]: {
    title: '确认删除成绩单？',
    content: '删除后不可恢复，请确认',
    done: '已删除',
    checksReply: true,
  },
  [TaskKind.classComment]: {
    title: '确认删除评语？',
    content: '删除后不可恢复，请确认',
    done: '已删除',
    checksReply: true,
  },
  [TaskKind.commonHomework]: smartHomework,
  [TaskKind.smartHomework]: smartHomework,
  [TaskKind.checkin]: {
    title: '确认删除打卡记录？',
    content: '删除后本班级的打卡任务和记录将不可见，同次发布的其他班级不受影响',
    done: '已删除',
    checksReply: true,
  },
  [TaskKind.scanHomework]: {
    title: '确认删除当前扫码作业？',
    content: '删除后该作业下的提交记录将不可恢复，请确认',
    done: '删除成功',
  },
}

/** The confirmation and success texts for deleting a task. A class's own lists word some otherwise. */
export function deletionOf(
  { dataType, checkinInfo }: Pick<HomeworkTaskItem, 'dataType' | 'checkinInfo'>,
  inClass = false,
): Deletion {
  const deletion = taskDeletion[dataType as ClassTaskKind]
  if (!inClass) return deletion
  // Compared by identity: only the two kinds that share this object match. An equal copy in the
  // table would lose the shorter text.
  if (deletion === smartHomework) return { ...deletion, content: '删除后不可恢复，请确认' }
  if (!checkinInfo) return deletion
  // The class's own name goes into the text; without one, the brackets stay empty.
  const content = `删除后本班级（${checkinInfo.className ?? ''}）的打卡任务和记录将不可见，同次发布的其他班级不受影响。`
  return { ...deletion, title: '删除打卡', content }
}
