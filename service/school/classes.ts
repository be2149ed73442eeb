import { randomInt } from 'node:crypto'
import { Refusal } from '@service/core/http/refusal'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { labelOf } from './dictionaries'
import { teachers, type TeacherContext } from './teachers'

export interface SchoolClass {
  id: string
  /** The owner, who is one of its teachers. */
  creatorId: string
  /** May be empty. */
  name: string
  grade: string
  /** With its unit: 3班. */
  classNum: string
  /** Colleagues join and parents bind with it. No two classes have the same. */
  joinCode: string
  /** Colleagues may join. Absent until the owner sets it; they may until then. */
  isAllowJoin?: boolean
  /** Pupils cannot add names to the roster. Absent until a teacher sets it. */
  isFixed?: boolean
}

export interface Pupil {
  id: string
  classId: string
  name: string
  /** Empty when the teacher gave none. */
  studentNo: string
}

/** A teacher of a class: its owner, or a colleague who has joined it. */
export interface ClassTeacher {
  id: string
  classId: string
  teacherId: string
  /** What she teaches there; may be empty. */
  subject: string
}

export const classes = defineTable<SchoolClass>({ belongsTo: { creatorId: teachers } })

export const pupils = defineTable<Pupil>({ belongsTo: { classId: classes } })

export const classTeachers = defineTable<ClassTeacher>({
  belongsTo: { classId: classes, teacherId: teachers },
})

export const ownsClass = ({ state, teacher }: TeacherContext, classId: string) =>
  classes(state).get(classId)?.creatorId === teacher.id

/** The one check of access to a class, its pupils, its homework and their works. */
export const maySeeClass = ({ state, teacher }: TeacherContext, classId: string) =>
  Boolean(findClassTeacher(state, classId, teacher.id))

export const findClassTeacher = (state: State, classId: string, teacherId: string) =>
  classTeachers(state).find((row) => row.classId === classId && row.teacherId === teacherId)

/** In the order in which the teacher created or joined them. */
export const visibleClasses = ({ state, teacher }: TeacherContext) =>
  classTeachers(state)
    .filter(({ teacherId }) => teacherId === teacher.id)
    .map(({ classId }) => classes(state).get(classId)!)

/** A class that the teacher owns or has joined. */
export function findClass(call: TeacherContext, id: string): SchoolClass {
  if (!maySeeClass(call, id)) throw new Refusal(1002, '班级不存在或已解散')
  return classes(call.state).get(id)!
}

/** In the order of the roster. */
export const pupilsOf = (state: State, classId: string) =>
  pupils(state).filter((pupil) => pupil.classId === classId)

export type NewPupil = Pick<Pupil, 'name' | 'studentNo'>
type NewClass = Pick<SchoolClass, 'creatorId' | 'name' | 'grade' | 'classNum'>

export function addClass(state: State, fields: NewClass, roster: NewPupil[] = []) {
  const schoolClass = classes(state).add({ ...fields, joinCode: newJoinCode(state) })
  const subject = teachers(state).get(fields.creatorId)?.identity?.subject ?? ''
  classTeachers(state).add({
    classId: schoolClass.id,
    teacherId: fields.creatorId,
    subject: labelOf('SubjectEnum', subject) && subject,
  })
  for (const pupil of roster) pupils(state).add({ ...pupil, classId: schoolClass.id })
  return schoolClass
}

function newJoinCode(state: State): string {
  const joinCode = String(randomInt(100_000, 1_000_000))
  const isTaken = classes(state).find((other) => other.joinCode === joinCode)
  return isTaken ? newJoinCode(state) : joinCode
}

/** 火箭班-三年级2班; a class without a name is 三年级2班. */
export const labelOfClass = ({ name, grade, classNum }: NewClass) =>
  `${name && `${name}-`}${labelOf('GradeV2Enum', grade)}${classNum}`

/** The two parts of a label such as 火箭班-2班. A class without a name goes by its grade. */
export function classNames(state: State, classId: string) {
  const { name, grade, classNum } = classes(state).get(classId)!
  return { className: name || labelOf('GradeV2Enum', grade), classNum }
}
