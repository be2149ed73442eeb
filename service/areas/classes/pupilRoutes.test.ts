// @vitest-environment node
import { utils, write } from '@e965/xlsx'
import { expect, it } from 'vitest'
import type { RosterImportResult, StudentRecord } from '@/api/classes/pupils'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { callService, startTestService } from '@service/testing'
import { sampleParents } from './parents'

/**
 * One server is shared by all the tests below, so changes last from one to the next. The transfer
 * test therefore counts the poplars beforehand instead of expecting a fixed number.
 */
const { server, call, colleague } = await startTestService()
const { sunflowers, poplars } = sampleClasses(server)

/**
 * The class name ends in the length of the pupil text, not in the number of pupils: '张三 1' has
 * four characters and gives 班4.
 */
const newClass = async (studentsInfo: string) => {
  const fields = {
    grade: 'GRADE_3',
    name: `班${studentsInfo.length}`,
    classNum: '1班',
    studentsInfo,
  }
  await call('POST', '/user/class/manage/createAndAddStudent', fields)
  // Relies on the list putting the newest class last.
  return (await call('POST', '/user/class/manage/list')).data.at(-1).id as string
}
const roster = async (classId: string): Promise<StudentRecord[]> =>
  (await call('POST', `/user/class/student/list/${classId}`, { studentName: '' })).data

/**
 * The file has to travel as form data, so this uses `fetch` directly instead of `call`, and needs
 * a token of its own and the full path with its prefix.
 */
async function upload(classId: string, bytes: Buffer) {
  const login = await callService(server)('POST', '/user/auth/login/password', {
    body: sampleTeacher,
  })
  const body = new FormData()
  // The name ends in .xls for both formats, so the service can't rely on it to tell them apart.
  body.append('file', new Blob([new Uint8Array(bytes)]), 'roster.xls')
  const path = `/xcx/api/user/class/student/addStudentByExcel/${classId}`
  const reply = await fetch(server.urlOf(path), {
    method: 'POST',
    headers: { token: login.data.token },
    body,
  })
  return (await reply.json()) as { code: number; data?: RosterImportResult }
}

function workbook(rows: unknown[][], bookType: 'xlsx' | 'biff8'): Buffer {
  const book = utils.book_new()
  utils.book_append_sheet(book, utils.aoa_to_sheet(rows))
  return write(book, { type: 'buffer', bookType })
}

/**
 * One row for each outcome: a new pupil, a number without a name, a blank row, a pupil who is on
 * the roster already, and a namesake with another number. The numbers come both as text and as
 * numeric cells.
 */
const pupils = [['李四', '001'], ['', 7], [], ['张三', 1], ['李四', 2]]

// The last value is the sheet row of the first pupil: 2 below a heading, 3 below a title and a
// heading, 1 without either. The second case also swaps the columns, so they have to be recognised
// by their headings.
it.each<['xlsx' | 'biff8', unknown[][], number]>([
  ['xlsx', [['姓名', '学号'], ...pupils], 2],
  ['biff8', [['三年级1班'], ['学号', '学生姓名'], ...pupils.map((row) => row.toReversed())], 3],
  ['biff8', pupils, 1],
])('answers the rows of a spreadsheet (%s) one by one', async (type, rows, first) => {
  const classId = await newClass('张三 1')
  const { data } = await upload(classId, workbook(rows, type))
  expect(data).toMatchObject({ successCount: 2, failCount: 2 })
  // The blank row gets no answer but still counts in the numbering: with `first` at 2, the answers
  // are for rows 2, 3, 5 and 6.
  expect(data!.details.map((row) => [row.rowIndex, row.keyStr, row.reason])).toEqual([
    [first, '李四 001', '导入成功'],
    [first + 1, '7', '缺少姓名'],
    [first + 3, '张三 1', '该学生已在名单中'],
    [first + 4, '李四 2', '导入成功'],
  ])
  // 张三 isn't added twice, while both pupils called 李四 are kept because their numbers differ.
  expect((await roster(classId)).map(({ name }) => name)).toEqual(['张三', '李四', '李四'])
})

it('refuses a file that is no spreadsheet', async () => {
  // Plain comma-separated text is refused too, even under a name that ends in .xls.
  expect((await upload(poplars.id, Buffer.from('张三,1'))).code).toBe(400)
})

it('renames a pupil together with what the pupil has handed in', async () => {
  const homeworkId = sampleEssayHomework(server).open.id
  const [essay] = worksIn(server.state, essays, { homeworkId })
  const path = `/user/class/student/${essay.pupilId}`
  await call('PUT', path, { id: essay.pupilId, name: '王 小明', studentNo: '' })
  // `essay` was read before the renaming, so it shows the new name only if the route writes to the
  // stored works as well.
  expect(essay.name).toBe('王 小明')
  expect((await call('PUT', path, { name: ' ' })).code).toBe(400)
  expect((await colleague('PUT', path, { name: '别人' })).code).toBe(1002)
})

it('moves pupils only with the join code of a class that the teacher has', async () => {
  const classId = await newClass('赵一\n钱二\n孙三')
  // The middle pupil is left out, and must be the one who stays behind.
  const [first, , third] = (await roster(classId)).map(({ id }) => id)
  const before = (await roster(poplars.id)).length
  const move = (targetClassPassword: string, as = call) =>
    as('POST', '/user/class/student/transferClass', {
      studentIds: [first, third],
      targetClassId: poplars.id,
      targetClassPassword,
    })
  // A wrong code is refused, and the right one doesn't help a colleague. Neither attempt may move
  // anybody, or the final rosters would not add up.
  expect((await move('000000')).code).toBe(400)
  expect((await move(poplars.joinCode, colleague)).code).toBe(1002)
  expect((await move(poplars.joinCode)).code).toBe(200)
  expect((await roster(classId)).map(({ name }) => name)).toEqual(['钱二'])
  expect(await roster(poplars.id)).toHaveLength(before + 2)
})

it('makes the next parent the first one, and keeps the last until the pupil is unbound', async () => {
  const [[mother, father, grandmother]] = sampleParents(server)
  const remove = ({ pupilId, id }: typeof mother) =>
    call('POST', `/user/class/student/removeParent/${pupilId}/${id}`)
  const boundPupil = async () =>
    (await roster(sunflowers.id)).find(({ id }) => id === mother.pupilId)

  // With the mother gone the father moves up to index 0, and the ownership goes to him.
  await remove(mother)
  const { data } = await call('POST', `/user/class/student/parents/${mother.pupilId}`)
  expect(data).toMatchObject([
    { userId: father.id, isOwner: true },
    { userId: grandmother.id, isOwner: false },
  ])
  expect(await boundPupil()).toMatchObject({ isBindUser: true, parentCount: 2 })
  await remove(father)
  // The grandmother is the only parent left by now. She can't be removed singly; it takes
  // unbinding the pupil.
  expect((await remove(grandmother)).code).toBe(400)
  const unbind = () => call('POST', `/user/class/student/unbindStudent/${mother.pupilId}`)
  // The elements are evaluated in order, so the second request is sent after the first has been
  // answered, and its false says that nothing was left to unbind.
  expect([(await unbind()).data, (await unbind()).data]).toEqual([true, false])
  expect(await boundPupil()).toMatchObject({ isBindUser: false })
})
