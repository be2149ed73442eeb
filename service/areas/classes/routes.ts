import type { ClassRecord } from '@/api/classes/classes'
import { addClass, readRoster, type SchoolClass } from '@service/school/classes'
import { labelOf } from '@service/school/dictionaries'
import { text } from '@service/core/http/fields'
import { Refusal, route, type TeacherCall } from '@service/core/http/router'

export const classRoutes = [
  route('POST', '/user/class/manage/list', (call) => classesOf(call).map(toRecord)),

  route('POST', '/user/class/manage/createAndAddStudent', ({ state, teacher, body }) => {
    const [name, grade, classNum] = [body.name, body.grade, body.classNum].map(text)
    const pupils = readRoster(text(body.studentsInfo))
    if (!labelOf('GradeV2Enum', grade)) throw new Refusal(400, '请选择年级')
    if (!/^([1-9]|[1-4]\d|50)班$/.test(classNum)) throw new Refusal(400, '请选择班级')
    if (!name.trim()) throw new Refusal(400, '请输入班级名称')
    if (!pupils.length) throw new Refusal(400, '请输入学生名单')
    addClass(state, { creatorId: teacher.id, name: name.trim(), grade, classNum, pupils })
  }),
]

export function classesOf({ state, teacher }: TeacherCall): SchoolClass[] {
  return [...state.classes.values()].filter(({ creatorId }) => creatorId === teacher.id)
}

function toRecord({ id, name, grade, classNum, pupils }: SchoolClass): ClassRecord {
  const gradeStr = labelOf('GradeV2Enum', grade)
  const studentNum = pupils.length
  return { id, name, grade, gradeStr, classNum, studentNum, role: 'Creator', isCreator: true }
}
