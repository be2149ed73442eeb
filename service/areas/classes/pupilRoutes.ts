/*
 * Answers the teacher's requests about the pupils of a class: listing, adding, editing, deleting
 * and moving them, and unbinding their parents. Each handler first looks up the class with
 * findClass or the pupil with findPupil, so a refusal there comes before any change. Pupils and
 * parents live in tables of call.state, which the handlers change directly. Most problems end the
 * request with a Refusal, but the spreadsheet import reports a result for each row instead.
 */
import type { ImportedRow, StudentRecord } from '@/api/classes/pupils'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { State } from '@service/core/state'
import { findClass, maySeeClass, pupils, pupilsOf, type Pupil } from '@service/school/classes'
import { readRoster } from '@service/school/readRoster'
import { route } from '@service/school/route'
import type { TeacherContext } from '@service/school/teachers'
import { renamePupil } from '@service/school/works/works'
import { parentRecords, parents, parentsOf } from './parents'
import { readRosterSheet, type SheetPupil } from './rosterSheet'

export const pupilRoutes = [
  route('POST', '/user/class/student/list/:classId', (call) => {
    const { id } = findClass(call, call.params.classId)
    const searched = text(call.body.studentName)
    // An empty search text is contained in every name, so it lists the whole class.
    return pupilsOf(call.state, id)
      .filter(({ name }) => name.includes(searched))
      .map((pupil) => toRecord(call.state, pupil))
  }),

  route('POST', '/user/class/student/addStudent/:classId', (call) => {
    const { id: classId } = findClass(call, call.params.classId)
    const pupil = { name: readName(call.body.name), studentNo: text(call.body.studentNo) }
    // Name and number must both match to count as a duplicate, so a namesake with another number
    // is let in.
    if (isOnRoster(call.state, classId, pupil)) throw new Refusal(400, '该学生已在名单中')
    pupils(call.state).add({ ...pupil, classId })
  }),

  route('POST', '/user/class/student/addStudentBatch/:classId', (call) => {
    const { id: classId } = findClass(call, call.params.classId)
    const roster = readRoster(text(call.body.studentsInfo))
    if (!roster.length) throw new Refusal(400, '请输入学生名单')
    // The size counts the pupils of all classes, but only the loop below adds any before it is
    // compared. An unchanged size therefore means that the whole list was known already.
    const before = pupils(call.state).size
    for (const pupil of roster) {
      // The roster is looked up again for each entry, so a pupil who appears twice in the text is
      // added once.
      if (!isOnRoster(call.state, classId, pupil)) pupils(call.state).add({ ...pupil, classId })
    }
    if (pupils(call.state).size === before) throw new Refusal(400, '这些学生已在名单中')
  }),

  route('POST', '/user/class/student/addStudentByExcel/:classId', async (call) => {
    const { id: classId } = findClass(call, call.params.classId)
    const file = (await call.form()).get('file')
    // A missing field gives null and a plain form field gives a string; neither is a Blob.
    if (!(file instanceof Blob)) throw new Refusal(400, '请上传文件')
    const rows = readRosterSheet(Buffer.from(await file.arrayBuffer()))
    if (!rows.length) throw new Refusal(400, '文件中没有学生')
    // Rows are taken in order and added at once, so the second of two equal rows fails as a
    // duplicate of the first.
    const details = rows.map((row) => takeRow(call.state, classId, row))
    const successCount = details.filter(({ isSuccess }) => isSuccess).length
    // Three rows of which one lacks a name give successCount 2 and failCount 1. The request
    // succeeds even if no row does, and the reasons are in details.
    return { successCount, failCount: details.length - successCount, details }
  }),

  route('PUT', '/user/class/student/:studentId', (call) => {
    const pupil = findPupil(call, call.params.studentId)
    // The new name is read before renamePupil runs, so an empty one is refused with nothing
    // changed. Works already handed in carry the name too, which is why it isn't just assigned.
    renamePupil(call.state, pupil, readName(call.body.name))
    pupil.studentNo = text(call.body.studentNo)
  }),

  route('DELETE', '/user/class/student/:studentId', (call) => {
    pupils(call.state).delete(findPupil(call, call.params.studentId).id)
  }),

  route('DELETE', '/user/class/student/batchDelete', (call) => {
    const { id: classId } = findClass(call, text(call.body.classId))
    const chosen = listOf(call.body.studentIds).map(text)
    // Filtering the roster of this class, rather than looking up the ids, silently drops unknown
    // ids and pupils of other classes.
    const found = pupilsOf(call.state, classId).filter(({ id }) => chosen.includes(id))
    for (const { id } of found) pupils(call.state).delete(id)
    // False tells the caller that none of the ids matched.
    return found.length > 0
  }),

  /** What the pupils have handed in stays with the homework of their old class. */
  route('POST', '/user/class/student/transferClass', (call) => {
    const target = findClass(call, text(call.body.targetClassId))
    // Seeing the target class isn't enough: the teacher must also send its join code.
    if (text(call.body.targetClassPassword) !== target.joinCode) {
      throw new Refusal(400, '班级口令不正确')
    }
    // All pupils are looked up before the first one moves, so a single bad id refuses the request
    // without leaving half of them moved.
    const moved = listOf(call.body.studentIds).map((id) => findPupil(call, text(id)))
    if (!moved.length) throw new Refusal(400, '请至少选择一名学生')
    for (const pupil of moved) pupil.classId = target.id
  }),

  route('POST', '/user/class/student/parents/:studentId', (call) =>
    parentRecords(call.state, findPupil(call, call.params.studentId).id),
  ),

  route('POST', '/user/class/student/removeParent/:studentId/:userId', (call) => {
    const family = parentsOf(call.state, findPupil(call, call.params.studentId).id)
    const parent = family.find(({ id }) => id === call.params.userId)
    if (!parent) throw new Refusal(1002, '该家长已被移除')
    // The last parent can't be removed here; unbindStudent does that. The test for an unknown
    // parent comes first, so a stranger's id gets 1002 even when only one parent is left.
    if (family.length === 1) throw new Refusal(400, '仅剩一位家长，请解除绑定')
    parents(call.state).delete(parent.id)
  }),

  route('POST', '/user/class/student/unbindStudent/:studentId', (call) => {
    const family = parentsOf(call.state, findPupil(call, call.params.studentId).id)
    for (const { id } of family) parents(call.state).delete(id)
    // False means that no parent was bound, so nothing was deleted.
    return family.length > 0
  }),
]

/** A pupil of a class that the teacher owns or has joined. */
function findPupil(call: TeacherContext, id: string): Pupil {
  const pupil = pupils(call.state).get(id)
  // An unknown pupil and one in a class out of the teacher's sight get the same answer.
  if (!pupil || !maySeeClass(call, pupil.classId)) throw new Refusal(1002, '学生不存在或已被删除')
  return pupil
}

/**
 * Trims before testing, so a name of nothing but spaces counts as missing.
 */
function readName(value: unknown): string {
  const name = text(value).trim()
  if (!name) throw new Refusal(400, '请输入学生姓名')
  return name
}

/** Namesakes differ in their numbers. */
const isOnRoster = (
  state: State,
  classId: string,
  { name, studentNo }: Pick<Pupil, 'name' | 'studentNo'>,
) => pupilsOf(state, classId).some((pupil) => pupil.name === name && pupil.studentNo === studentNo)

/** Adds the pupil of one row of a spreadsheet, unless something is wrong with it. */
function takeRow(state: State, classId: string, { rowIndex, ...pupil }: SheetPupil): ImportedRow {
  // The result is a message, or false when the row is fine. A missing name is reported first,
  // without a look at the roster.
  const problem = !pupil.name ? '缺少姓名' : isOnRoster(state, classId, pupil) && '该学生已在名单中'
  if (!problem) pupils(state).add({ ...pupil, classId })
  // The trim matters when one part is empty: a row with number 7 and no name gets the key "7",
  // without a leading space.
  return {
    rowIndex,
    keyStr: `${pupil.name} ${pupil.studentNo}`.trim(),
    isSuccess: !problem,
    reason: problem || '导入成功',
  }
}

function toRecord(state: State, { id, name, studentNo }: Pupil): StudentRecord {
  const parentCount = parentsOf(state, id).length
  const isBindUser = parentCount > 0
  // Spreading false adds nothing, so parentCount is absent, not 0, for a pupil without bound
  // parents.
  return { id, name, studentNo, isBindUser, ...(isBindUser && { parentCount }) }
}
