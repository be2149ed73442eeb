import type { PublishParams } from '@/api/homework/homework'
import { localTime, type Clock } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import { defineTable } from '@service/core/tables'
import { classes, maySeeClass, ownsClass } from '@service/school/classes'
import { teachers, type TeacherContext } from '@service/school/teachers'

/**
 * Anything that a teacher gives to one class or tells it: homework of every kind, a check-in task, a
 * score sheet, comments. Publishing to several classes makes one record for each.
 */
export interface Homework<Details = unknown> extends PublishParams {
  id: string
  /** The `name` of its `HomeworkKind`. */
  kind: string
  classId: string
  creatorId: string
  name: string
  createTime: string
  /** What only this kind has. */
  details: Details
}

export const allHomework = defineTable<Homework>({
  belongsTo: { classId: classes, creatorId: teachers },
})

export const isPublished = (clock: Clock, { publishTime }: Homework) =>
  !publishTime || publishTime <= localTime(clock.now())

export const maySeeHomework = (call: TeacherContext, { classId }: Homework) =>
  maySeeClass(call, classId)

/** Homework of one of the kinds, in a class that the teacher owns or has joined. */
export function findHomework(call: TeacherContext, id: string, kinds: string[]): Homework {
  const homework = allHomework(call.state).get(id)
  if (!homework || !kinds.includes(homework.kind) || !maySeeHomework(call, homework)) {
    throw new Refusal(1002, '内容不存在或已被删除')
  }
  return homework
}

/** Only its creator and the owner of the class may delete a homework, or delete and regrade works. */
export function checkOwnsHomework(call: TeacherContext, { creatorId, classId }: Homework) {
  if (creatorId !== call.teacher.id && !ownsClass(call, classId)) {
    throw new Refusal(2002, '协同教师无法进行此操作')
  }
}
