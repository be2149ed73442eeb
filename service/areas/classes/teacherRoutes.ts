/*
 * Manages the teachers of a class: who belongs to it, which subject they teach, and who owns it.
 * Memberships are rows of classTeachers, while ownership is only the creatorId of the class, so
 * roles are worked out by comparing the two. The owner has a membership too and must keep it,
 * which is why she has to hand the class over before she can leave.
 */
import type { HandOverData } from '@/api/classes/teachers'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import {
  classes,
  classTeachers,
  findClass,
  findClassTeacher,
  maySeeClass,
} from '@service/school/classes'
import { labelOf } from '@service/school/dictionaries'
import { allHomework } from '@service/school/homework/homework'
import { route } from '@service/school/route'
import { teachers } from '@service/school/teachers'
import { giveHomeworkTo } from '@service/school/works/works'
import { findOwnClass } from './records'

/**
 * HandOverData is imported as a type only and has no value at run time, so its numbers are written
 * out here and checked against its types.
 */
const classItself: typeof HandOverData.class = 0
const itsHomework: typeof HandOverData.homework = 2

export const classTeacherRoutes = [
  route('POST', '/user/class/teacher/list/:classId', (call) => {
    const { id, creatorId } = findClass(call, call.params.classId)
    return classTeachers(call.state)
      .filter(({ classId }) => classId === id)
      .map(({ teacherId, subject }) => {
        // Relies on each membership pointing to an existing teacher.
        const { nickName, picture } = teachers(call.state).get(teacherId)!
        return {
          userId: teacherId,
          nickName,
          avatarImgUrl: picture ? call.urlOf(picture) : null,
          role: teacherId === creatorId ? 'Creator' : 'CoTeacher',
          subject,
        }
      })
  }),

  route('POST', '/user/class/teacher/joinByPassword', (call) => {
    const { state, teacher, body } = call
    // The subject is read first, so an invalid one is refused before the join code is looked at.
    const subject = readSubject(body.subject)
    const schoolClass = classes(state).find(({ joinCode }) => joinCode === text(body.password))
    if (!schoolClass) throw new Refusal(1002, '班级口令不正确')
    // Tested before isAllowJoin, so a member of a closed class hears that she is in it already.
    if (maySeeClass(call, schoolClass.id)) throw new Refusal(1001, '您已在该班级中')
    // Only an explicit false closes the class; one without a value is open.
    if (schoolClass.isAllowJoin === false) throw new Refusal(400, '该班级不允许其他老师加入')
    classTeachers(state).add({ classId: schoolClass.id, teacherId: teacher.id, subject })
  }),

  route('PUT', '/user/class/teacher/subject', (call) => {
    const { id } = findClass(call, text(call.body.classId))
    // The assertion relies on whoever passes findClass having a membership, as owners and
    // co-teachers do.
    findClassTeacher(call.state, id, call.teacher.id)!.subject = readSubject(call.body.subject)
  }),

  /** What a removed colleague gave to the class is deleted; what a leaving one gave stays. */
  route('DELETE', '/user/class/teacher/:classId/:userId', (call) => {
    const { state, teacher, params } = call
    const isLeaving = params.userId === teacher.id
    // To leave, a teacher only needs to see the class; to remove somebody else, she must own it.
    const { id, creatorId } = isLeaving
      ? findClass(call, params.classId)
      : findOwnClass(call, params.classId)
    const member = findClassTeacher(state, id, params.userId)
    if (!member) throw new Refusal(1002, '该教师不在班级中')
    // Without this, the class would keep a creatorId that no member has.
    if (member.teacherId === creatorId) throw new Refusal(400, '班级创建者不能退出班级')
    classTeachers(state).delete(member.id)
    if (isLeaving) return
    // Both conditions are needed: the colleague's homework in other classes and other teachers'
    // homework in this one stay.
    allHomework(state).deleteWhere(
      (homework) => homework.classId === id && homework.creatorId === member.teacherId,
    )
  }),

  route('POST', '/user/class/teacher/transfer', (call) => {
    const { state, teacher, body } = call
    const schoolClass = findOwnClass(call, text(body.classId))
    const target = findClassTeacher(state, schoolClass.id, text(body.targetUserId))
    const dataTypes = listOf(body.dataTypes)
    // The new owner must be a member already, and somebody other than the present one.
    if (!target || target.teacherId === teacher.id) throw new Refusal(400, '请选择接收班级的教师')
    // Homework can't be handed over by itself: [2] is refused, while [0] and [0, 2] are accepted.
    if (!dataTypes.includes(classItself)) throw new Refusal(400, '请选择转让内容')
    // Memberships don't change, so the former owner stays on as a co-teacher.
    schoolClass.creatorId = target.teacherId
    if (!dataTypes.includes(itsHomework)) return
    for (const homework of allHomework(state).all()) {
      if (homework.classId === schoolClass.id && homework.creatorId === teacher.id) {
        // Assigning creatorId here would not be enough, as the works of the homework name the
        // teacher too. What other colleagues gave is skipped by the test above.
        giveHomeworkTo(state, homework, target.teacherId)
      }
    }
  }),
]

function readSubject(value: unknown): string {
  const subject = text(value)
  // A subject without a label is refused, which covers an empty text as well.
  if (!labelOf('SubjectEnum', subject)) throw new Refusal(400, '请选择任教学科')
  return subject
}
