// @vitest-environment node
import { utils, write } from '@e965/xlsx'
import { expect, it } from 'vitest'
import { addClass, pupilsOf } from '@service/school/classes'
import { readRoster } from '@service/school/readRoster'
import { sampleAccounts, sampleTeacher } from '@service/school/samples'
import { callService, startTestService } from '@service/testing'
import { photographedLists } from './importRoutes'

const { server, call } = await startTestService()
const login = { body: sampleTeacher }
/**
 * importFile sends its form with fetch directly and not through `call`, so it needs a token of its
 * own.
 */
const { token } = (await callService(server)('POST', '/user/auth/login/password', login)).data
const path = '/user/private-score/sheet'

/**
 * The ids are in the order of the roster, so the tests can name a pupil by his index.
 */
function newClass(roster: string) {
  const creatorId = sampleAccounts(server).teacher.id
  const fields = { creatorId, name: '', grade: 'GRADE_3', classNum: '1班' }
  const { id } = addClass(server.state, fields, readRoster(roster))
  return { id, ids: pupilsOf(server.state, id).map((pupil) => pupil.id) }
}

/**
 * No content type is set: fetch derives it from the form, together with the boundary between its
 * parts.
 */
async function importFile(classId: string, file: BlobPart) {
  const form = new FormData()
  form.append('file', new Blob([file]), '成绩.xlsx')
  const url = server.urlOf(`/xcx/api${path}/${classId}/import/excel`)
  return (await fetch(url, { method: 'POST', headers: { token }, body: form })).json()
}

function workbook(rows: unknown[][], bookType: 'xlsx' | 'biff8') {
  // D3 is the 数学 score in the third row, 95.5. The format shows it rounded, so the expected 95.50
  // proves that the value is read and not the text on display.
  const sheet = utils.aoa_to_sheet(rows)
  // Displayed as 96.
  if (sheet.D3) sheet.D3.z = '0'
  const book = utils.book_new()
  utils.book_append_sheet(book, sheet)
  return write(book, { type: 'buffer', bookType }) as Buffer<ArrayBuffer>
}

it.each(['xlsx', 'biff8'] as const)('reads the scores of an %s file', async (bookType) => {
  const { id, ids } = newClass('张三 01\n王明 02\n王明 03')
  // The headings stand below a title, and 总分 is no subject. 张 三 is found despite the space, 王明 03
  // by his number, and 旁听生 isn't in the class. The blank row and the averages are no pupils.
  const rows = [
    ['三年级期中成绩'],
    ['学生姓名', '学号', '语文', '数学', '总分'],
    ['张 三', '', 0, 95.5, 95.5],
    ['王明', '03', '缺考', '九十', ''],
    ['王明', '', 80, '', 80],
    [],
    ['旁听生', '', 70, 71, 141],
    ['平均分', '', 50, 83.3, ''],
  ]
  const { data } = await importFile(id, workbook(rows, bookType))
  expect(data.subjects.map(({ subject }: { subject: string }) => subject)).toEqual(['语文', '数学'])
  // Joined, an empty score leaves just its comma: both 缺考 and the unreadable 九十 come out empty.
  const read = data.records.map((record: { items: Array<{ score: string }> } & object) => ({
    ...record,
    items: record.items.map(({ score }) => score).join(),
  }))
  expect(read).toEqual([
    { studentId: ids[0], studentName: '张 三', studentNo: '01', items: '0.00,95.50' },
    { studentId: ids[2], studentName: '王明', studentNo: '03', items: ',' },
    // The other one of that name is the only one left.
    { studentId: ids[1], studentName: '王明', studentNo: '02', items: '80.00,' },
    { studentId: null, studentName: '旁听生', studentNo: '', items: '70.00,71.00' },
  ])
  // Three of four rows have a pupil. Only 九十 is an error; 缺考 and an empty cell are not. Its row is
  // the fourth, counting from 1 with the title and the headings.
  expect(data.summary).toEqual({ totalCount: 4, matchedCount: 3, errorCount: 1, subjectCount: 2 })
  expect(data.errors).toEqual([{ rowIndex: 4, reason: '数学成绩无法识别' }])
})

it('imports its own template without a problem, and refuses what is no table of scores', async () => {
  // The template has three rows of examples, and one of them is expected to match this pupil.
  const { id } = newClass('张三')
  const address = '/cdn/xcx/class/template/学生成绩单.xlsx'
  const template = await (await fetch(server.urlOf(address))).arrayBuffer()
  const { data } = await importFile(id, template)
  expect(data.summary).toMatchObject({ totalCount: 3, matchedCount: 1, errorCount: 0 })
  // The first file is no workbook. The second is one, but has no subject between name and total.
  expect(await importFile(id, 'a,b')).toMatchObject({ code: 400 })
  expect(await importFile(id, workbook([['姓名', '总分']], 'xlsx'))).toMatchObject({ code: 400 })
})

it('shows scores only on photos that it was given lists for', async () => {
  const { id, ids } = newClass('张三')
  // 数学 is added first, and the order of the results below depends on it.
  for (const [subject, score] of [
    ['数学', '99'],
    ['语文', '88'],
  ]) {
    const table = [
      ['姓名', subject],
      ['张三', score],
    ]
    photographedLists(server.state).add({ classId: id, table })
  }
  const recognize = async () =>
    (await call('POST', `${path}/${id}/recognize`, { imageUrls: ['a.jpg', 'b.jpg'] })).data.records
  const read = (subject: string, score: string) => ({
    studentId: ids[0],
    studentName: '张三',
    studentNo: '',
    items: [{ subject, score }],
  })
  // Two photos use up both lists, in the order in which they were added. The same photos then find
  // none left and give no records.
  expect(await recognize()).toEqual([read('数学', '99.00'), read('语文', '88.00')])
  expect(await recognize()).toEqual([])
})
