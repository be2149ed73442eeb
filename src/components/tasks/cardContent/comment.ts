import { TaskKind } from '@/api/homework/taskKind'
import type { CommentInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { getHomeworkTypeName } from '@/utils/text/homeworkTypeName'
import { viewStats, createdTime } from './shared'
import type { TaskCardContent } from './cardContent'

/** What the teacher wrote to the parents about each pupil. */
export const commentContent = (comment: CommentInfo): TaskCardContent => ({
  title: comment.theme || '班级评语',
  ...viewStats(comment.viewed, comment.totalNum, comment.viewedRate),
  time: createdTime(comment),
  type: getHomeworkTypeName(
    comment.correctType || 'Comment',
    taskKinds[TaskKind.classComment].name,
  ),
})
