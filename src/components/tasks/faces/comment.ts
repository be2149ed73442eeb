import { TaskKind } from '@/api/homework/taskKind'
import type { CommentInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { getHomeworkTypeName } from '@/utils/app/appUtils'
import { seen, whenCreated } from './parts'
import type { TaskFace } from './taskFace'

/** What the teacher wrote to the parents about each pupil. */
export const commentFace = (comment: CommentInfo): TaskFace => ({
  title: comment.theme || '班级评语',
  ...seen(comment.viewed, comment.totalNum, comment.viewedRate),
  time: whenCreated(comment),
  type: getHomeworkTypeName(
    comment.correctType || 'Comment',
    taskKinds[TaskKind.classComment].name,
  ),
})
