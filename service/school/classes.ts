import { Refusal } from '@service/core/http/refusal'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { labelOf } from './dictionaries'
import { teachers, type TeacherContext } from './teachers'

export interface SchoolClass {
  id: string
  /** The owner. */
  creatorId: string
  /** May be empty. */
  name: string
  grade: string
  /** With its unit: 3班. */
  classNum: string
}

export interface Pupil {
  id: string
  classId: string
  name: string
  /** Empty when the teacher gave none. */
  studentNo: string
}

/** A colleague who has joined a class. */
export interface CoTeacher {
  id: string
  classId: string
  teacherId: string
}

export const classes = defineTable<SchoolClass>({ belongsTo: { creatorId: teachers } })

export const pupils = defineTable<Pupil>({ belongsTo: { classId: classes } })

export const coTeachers = defineTable<CoTeacher>({
  belongsTo: { classId: classes, teacherId: teachers },
})

export const ownsClass = ({ state, teacher }: TeacherContext, classId: string) =>
  classes(state).get(classId)?.creatorId === teacher.id

/** The one check of access to a class, its pupils, its homework and their works. */
export const maySeeClass = (call: TeacherContext, classId: string) =>
  ownsClass(call, classId) ||
  coTeachers(call.state)
    .all()
    .some((entry) => entry.classId === classId && entry.teacherId === call.teacher.id)

export const visibleClasses = (call: TeacherContext) =>
  classes(call.state).filter(({ id }) => maySeeClass(call, id))

/** A class that the teacher owns or has joined. */
export function findClass(call: TeacherContext, id: string): SchoolClass {
  if (!maySeeClass(call, id)) throw new Refusal(1002, '班级不存在或已解散')
  return classes(call.state).get(id)!
}

/** In the order of the roster. */
export const pupilsOf = (state: State, classId: string) =>
  pupils(state).filter((pupil) => pupil.classId === classId)

type NewPupil = Pick<Pupil, 'name' | 'studentNo'>

export function addClass(state: State, fields: Omit<SchoolClass, 'id'>, roster: NewPupil[]) {
  const schoolClass = classes(state).add(fields)
  for (const pupil of roster) pupils(state).add({ ...pupil, classId: schoolClass.id })
  return schoolClass
}

/** 火箭班-三年级2班; a class without a name is 三年级2班. */
export const labelOfClass = ({ name, grade, classNum }: SchoolClass) =>
  `${name && `${name}-`}${labelOf('GradeV2Enum', grade)}${classNum}`

/** One pupil a line: the name and, after a space, the number. A name may contain spaces itself. */
export function readRoster(text: string): NewPupil[] {
  return text
    .split(/[\r\n]+/)
    .map((line) => /^(.+?)(?:\s+(\S*\d\S*))?$/.exec(line.trim()))
    .filter((match) => match !== null)
    .map(([, name, studentNo = '']) => ({ name, studentNo }))
}
