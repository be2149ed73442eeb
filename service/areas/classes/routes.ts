import type { ClassRecord } from '@/api/classes/classes'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import {
  addClass,
  ownsClass,
  pupilsOf,
  readRoster,
  visibleClasses,
  type SchoolClass,
} from '@service/school/classes'
import { labelOf } from '@service/school/dictionaries'
import { route } from '@service/school/route'
import type { TeacherContext } from '@service/school/teachers'

export const classRoutes = [
  route('POST', '/user/class/manage/list', (call) =>
    visibleClasses(call).map((entry) => toRecord(call, entry)),
  ),

  route('POST', '/user/class/manage/createAndAddStudent', ({ state, teacher, body }) => {
    const [name, grade, classNum] = [body.name, body.grade, body.classNum].map(text)
    const roster = readRoster(text(body.studentsInfo))
    if (!labelOf('GradeV2Enum', grade)) throw new Refusal(400, '请选择年级')
    if (!/^([1-9]|[1-4]\d|50)班$/.test(classNum)) throw new Refusal(400, '请选择班级')
    if (!name.trim()) throw new Refusal(400, '请输入班级名称')
    if (!roster.length) throw new Refusal(400, '请输入学生名单')
    addClass(state, { creatorId: teacher.id, name: name.trim(), grade, classNum }, roster)
  }),
]

function toRecord(call: TeacherContext, { id, name, grade, classNum }: SchoolClass): ClassRecord {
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
