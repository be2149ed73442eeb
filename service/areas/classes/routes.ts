/*
 * Answers requests to list, read, create, edit and dissolve classes. Handlers find classes through
 * visibleClasses, findClass or findOwnClass, which decide what the teacher may see or change, and
 * shape the replies with toRecord and toDetail. The one open route has no teacher and reads the
 * table directly.
 */
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { pageOf } from '@service/core/paging'
import { addClass, classes, findClass, ownsClass, visibleClasses } from '@service/school/classes'
import { readRoster } from '@service/school/readRoster'
import { openRoute, route } from '@service/school/route'
import { teachers } from '@service/school/teachers'
import { findOwnClass, readClass, toDetail, toRecord } from './records'

export const classRoutes = [
  route('POST', '/user/class/manage/list', (call) =>
    visibleClasses(call).map((entry) => toRecord(call, entry)),
  ),

  /** The latest first. Owned classes come without a role, which `isCreator` tells as well. */
  route('POST', '/user/class/manage/classes', (call) => {
    // The list is reversed before it is cut into pages, so the first page starts with the latest
    // class.
    const { records, ...page } = pageOf(visibleClasses(call).reverse(), call.body)
    const toEntry = ({ role, ...record }: ReturnType<typeof toRecord>) =>
      record.isCreator ? record : { role, ...record }
    // Only the entries of this page are converted, as toRecord goes through the pupils of each
    // class to count them.
    return { ...page, records: records.map((entry) => toEntry(toRecord(call, entry))) }
  }),

  route('GET', '/user/class/manage/:classId', (call) =>
    toDetail(call, findClass(call, call.params.classId)),
  ),

  route('PUT', '/user/class/manage/:classId', (call) => {
    const { classId } = call.params
    const { isAllowJoin, isFixed } = call.body
    // readClass runs before Object.assign copies anything, so a refused field leaves the class as
    // it was. Only name, grade and classNum are copied; the owner and the join code can't be
    // changed this way.
    const schoolClass = Object.assign(findClass(call, classId), readClass(call))
    // A flag that is missing or not a boolean keeps its stored value.
    if (typeof isFixed === 'boolean') schoolClass.isFixed = isFixed
    // A co-teacher sends back what she loaded, which the owner may have changed since.
    if (typeof isAllowJoin === 'boolean' && ownsClass(call, classId)) {
      schoolClass.isAllowJoin = isAllowJoin
    }
  }),

  route('DELETE', '/user/class/manage/:classId', (call) => {
    classes(call.state).delete(findOwnClass(call, call.params.classId).id)
  }),

  route('POST', '/user/class/manage/create', (call) => {
    // The owner is the teacher who makes the call, whatever the body says.
    const { id } = addClass(call.state, { ...readClass(call), creatorId: call.teacher.id })
    return { id }
  }),

  route('POST', '/user/class/manage/createAndAddStudent', (call) => {
    const fields = readClass(call)
    const roster = readRoster(text(call.body.studentsInfo))
    // readClass lets an empty name through, so it is tested here. All checks come before addClass,
    // so a refused request leaves no class behind.
    if (!fields.name) throw new Refusal(400, '请输入班级名称')
    if (!roster.length) throw new Refusal(400, '请输入学生名单')
    addClass(call.state, { ...fields, creatorId: call.teacher.id }, roster)
  }),

  openRoute('GET', '/user/class/manage/getTeacherInfo/:classId', ({ state, params }) => {
    const schoolClass = classes(state).get(params.classId)
    if (!schoolClass) throw new Refusal(1002, '班级不存在或已解散')
    // Relies on the creator of a class being in the teachers table.
    return { nickName: teachers(state).get(schoolClass.creatorId)!.nickName }
  }),
]
