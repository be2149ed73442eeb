/*
 * Checks how imported records take the place of a form's table. `replaceTable` first settles the
 * subjects, then joins records of one pupil, and last takes the id from rows that may belong to a
 * namesake. `subjectsIn` supplies the subjects where the records come without a list of their own.
 */
import { expect, it } from 'vitest'
import { replaceTable, subjectsIn } from './importedScores'
import { newRow, newSheetForm } from './sheetForm'

/** One pupil as the service has read him. */
const read = (
  studentName: string,
  studentId: number | null,
  scores: Record<string, string>,
  studentNo = '',
) => ({
  studentId,
  studentName,
  studentNo,
  items: Object.entries(scores).map(([subject, score]) => ({ subject, score })),
})

it('puts a spreadsheet with its standards in the place of all subjects and pupils', () => {
  const form = newSheetForm()
  form.subjects[0].showsLevel = true
  form.rows = [newRow({ studentId: '7', name: '王小明', studentNo: '' }, form)]
  form.rows[0].scores.语文 = 81
  // The entry without a `sort` is expected ahead of the one with 1. The blank and the null name
  // both become '' and are left out.
  const subjects = [
    { subject: '英语', sort: 1, fullScore: 150 },
    { subject: '语文', fullScore: 120 },
    { subject: '' },
    { subject: null },
  ]
  // 音乐 is no subject of the table, so its score finds no cell and is dropped. A blank score
  // becomes null, while '0.00' stays a real 0.
  const records = [
    read('王小明', 7, { 英语: '95.50', 语文: '', 音乐: '1.00' }),
    read('旁听生', null, { 英语: '0.00' }),
  ]
  replaceTable(form, { subjects, records, hasStandards: true })
  expect(form.subjects).toMatchObject([
    { name: '语文', showsLevel: true, standard: { fullScore: 120 } },
    { name: '英语', showsLevel: false, standard: { fullScore: 150 } },
  ])
  expect(form.rows).toMatchObject([
    { studentId: '7', name: '王小明', scores: { 语文: null, 英语: 95.5 } },
    { studentId: null, name: '旁听生', scores: { 语文: null, 英语: 0 } },
  ])

  // An empty list of subjects leaves the old ones standing, but the rows still go.
  replaceTable(form, { subjects: [], records: [], hasStandards: false })
  expect(form).toMatchObject({ rows: [], subjects: [{ name: '语文' }, { name: '英语' }] })
})

type Row = [studentId: string | null, chinese: number | null, maths: number | null]
it.each<[string, Array<Record<string, string>>, string[], Row[]]>([
  ['on two photos', [{ 语文: '9' }, { 语文: '9' }], [], [['1', 9, null]]],
  ['on a photo for each subject', [{ 语文: '9' }, { 数学: '8' }], [], [['1', 9, 8]]],
  [
    'with two scores',
    [{ 语文: '9' }, { 语文: '8' }],
    [],
    [
      [null, 9, null],
      [null, 8, null],
    ],
  ],
  [
    'with two numbers',
    [{ 语文: '9' }, { 数学: '8' }],
    ['01', '02'],
    [
      [null, 9, null],
      [null, null, 8],
    ],
  ],
])('gives nobody the scores of a namesake: one id %s', (_, found, numbers, rows) => {
  // Without numbers, `numbers[at]` is undefined and `read` falls back to ''. A blank number
  // contradicts no other, so just the scores can then keep two records of one id apart.
  const records = [
    ...found.map((scores, at) => read('甲', 1, scores, numbers[at])),
    read('乙', 2, { 语文: '7' }),
  ]
  const form = newSheetForm()
  replaceTable(form, { subjects: subjectsIn(records), records })
  // 数学 has no cell at all where no record names it, hence the `?? null`. 乙 keeps the id 2 in each
  // case: losing an id is limited to the rows in doubt.
  expect(
    form.rows.map(({ studentId, scores }) => [studentId, scores.语文, scores.数学 ?? null]),
  ).toEqual([...rows, ['2', 7, null]])
})

it('gives nobody the scores of a namesake in another class, as in a table of the whole grade', () => {
  // The second record has no id, so the two are not joined. Its equal name is enough to take the
  // id 1 from the first.
  const records = [read('甲', 1, { 语文: '9' }), read('甲', null, { 语文: '8' })]
  const form = newSheetForm()
  replaceTable(form, { subjects: subjectsIn(records), records })
  expect(form.rows).toMatchObject([{ studentId: null }, { studentId: null }])
})
