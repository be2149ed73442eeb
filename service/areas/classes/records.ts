/*
 * Converts stored classes into the records that the class routes reply with, and checks the fields
 * and rights that those routes depend on. toDetail extends what toRecord builds, while readClass
 * and findOwnClass throw a Refusal before their caller changes anything.
 */
import type { ClassRecord, NewClass } from '@/api/classes/classes'
import type { WithBody } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { findClass, ownsClass, pupilsOf, type SchoolClass } from '@service/school/classes'
import { labelOf } from '@service/school/dictionaries'
import type { TeacherContext } from '@service/school/teachers'

export function toRecord(
  call: TeacherContext,
  { id, name, grade, classNum }: SchoolClass,
): ClassRecord {
  // The role and isCreator both come from this one test, so they can't disagree.
  const isCreator = ownsClass(call, id)
  return {
    id,
    name,
    grade,
    gradeStr: labelOf('GradeV2Enum', grade),
    classNum,
    studentNum: pupilsOf(call.state, id).length,
    role: isCreator ? 'Creator' : 'CoTeacher',
    isCreator,
  }
}

/** The join code comes under another name to those who have joined. */
export function toDetail(call: TeacherContext, schoolClass: SchoolClass): ClassRecord {
  const { joinCode, isAllowJoin, isFixed } = schoolClass
  const record = toRecord(call, schoolClass)
  const code = record.isCreator ? { password: joinCode } : { classCode: joinCode }
  return { ...record, ...code, isAllowJoin, isFixed }
}

export function readClass({ body }: WithBody<NewClass>): NewClass {
  const [name, grade, classNum] = [body.name, body.grade, body.classNum].map(text)
  // A grade is valid if it has a label: GRADE_3 passes, while the label 三年级 itself doesn't.
  if (!labelOf('GradeV2Enum', grade)) throw new Refusal(400, '请选择年级')
  // Accepts 1班 to 50班 without leading zeros, so 0班, 05班 and 51班 are refused.
  if (!/^([1-9]|[1-4]\d|50)班$/.test(classNum)) throw new Refusal(400, '请选择班级')
  return { name: name.trim(), grade, classNum }
}

/** For what only the owner of a class may do. */
export function findOwnClass(call: TeacherContext, id: string): SchoolClass {
  const schoolClass = findClass(call, id)
  // A co-teacher passes findClass and is stopped here with 2002.
  if (!ownsClass(call, id)) throw new Refusal(2002, '只有班级创建者可以进行此操作')
  return schoolClass
}
