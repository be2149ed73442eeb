import { expect, it } from 'vitest'
import { aboveFullScore, changedScores } from './changedScores'
import { subjectsIn, takeSubjects, withScores } from './importedScores'
import { matchRows } from './rowPupils'
import { addSubject, newRow, newSheetForm, type SheetForm } from './sheetForm'

/** One pupil as the service has read him. */
const read = (studentName: string, studentId: number | null, scores: Record<string, string>) => ({
  studentId,
  studentName,
  items: Object.entries(scores).map(([subject, score]) => ({ subject, score })),
})
const tableOf = ({ rows }: SheetForm) => rows.map(({ name, scores }) => [name, scores])

it('fills an empty table with the subjects of a spreadsheet and their standards', () => {
  const form = newSheetForm()
  form.subjects[0].showsLevel = true
  const subjects = [
    { subject: '数学', sort: 1, fullScore: 150 },
    { subject: '语文', fullScore: 120 },
    { subject: '' },
    { subject: null },
  ]
  const records = [
    read('王小明', 7, { 数学: '95.50', 音乐: '1.00' }),
    read('旁听生', null, { 语文: '' }),
  ]
  const filled = withScores(form, { subjects, records, hasStandards: true })
  expect(filled.subjects).toMatchObject([
    { name: '语文', showsLevel: true, standard: { fullScore: 120 } },
    { name: '数学', showsLevel: false, standard: { fullScore: 150 } },
  ])
  expect(filled.rows).toMatchObject([
    { studentId: '7', name: '王小明', scores: { 语文: null, 数学: 95.5 } },
    { studentId: null, name: '旁听生', scores: { 语文: null, 数学: null } },
  ])
  expect(form.rows).toEqual([])
})

it('adds the subjects of a second spreadsheet, and the pupils of a second page', () => {
  const import_ = (form: SheetForm, ...records: ReturnType<typeof read>[]) =>
    withScores(form, { subjects: subjectsIn(records), records })
  let form = newSheetForm()
  form = import_(
    form,
    read('王小明', 7, { 语文: '88.00' }),
    read('旁听生', null, { 语文: '70.00' }),
  )
  // 数学 was only proposed: everybody would be absent in it.
  expect(form.subjects.map(({ name }) => name)).toEqual(['语文'])
  form.subjects[0].standard.fullScore = 120

  form = import_(
    form,
    read('旁听生', null, { 数学: '60.00' }),
    read('王小明', 7, { 数学: '95.00' }),
  )
  form = import_(
    form,
    read('李小红', 8, { 语文: '91.00', 数学: '' }),
    read('王小明', 7, { 语文: '' }),
  )
  expect(tableOf(form)).toEqual([
    ['王小明', { 语文: 88, 数学: 95 }],
    ['旁听生', { 语文: 70, 数学: 60 }],
    ['李小红', { 语文: 91, 数学: null }],
  ])
  expect(form.subjects[0].standard.fullScore).toBe(120)

  const corrected = import_(form, read('王小明', 7, { 语文: '98.00', 数学: '95.00' }))
  expect(changedScores(corrected, form.rows)).toMatchObject([
    { row: { name: '王小明' }, subject: '语文', before: 88, score: 98 },
  ])
})

it.each<[string, Array<[string, string?]>, Array<[string, number?]>, Array<number | null>]>([
  ['a pupil with another name on the list', [['甲', '1']], [['甲乙', 1]], [9]],
  ['a visitor with the name of a pupil', [['甲', '1']], [['甲', 1], ['甲']], [9, 9]],
  ['namesakes whom nothing tells apart', [['甲'], ['甲']], [['甲'], ['甲']], [null, null, 9, 9]],
  ['two pupils of one name', [['甲', '1']], [['甲', 2]], [null, 9]],
])('gives nobody the scores of a namesake: %s', (_, rows, records, scores) => {
  const form = { ...newSheetForm(), classId: '5' }
  form.rows = rows.map(([name, studentId = null]) =>
    newRow({ studentId, name, studentNo: '' }, form),
  )
  const imported = records.map(([name, id = null]) => read(name, id, { 语文: '9.00' }))
  const joined = withScores(form, { subjects: [], records: imported })
  expect(joined.rows.map((row) => row.scores.语文)).toEqual(scores)
})

it.each<[string, string, string, Array<number | null>]>([
  ['adds to the row of the only pupil', '乙', '', [8, 9]],
  ['leaves a namesake to the teacher', '甲', '', [8, null, null, 9]],
  ['tells namesakes apart by their numbers', '甲', '01', [8, 9]],
])('%s when a second list comes without ids', (_, name, studentNo, scores) => {
  const form = { ...newSheetForm(), classId: '5' }
  const row = newRow({ studentId: '1', name, studentNo: '01' }, form)
  form.rows = [{ ...row, scores: { 语文: 8, 数学: null } }]
  const roster = ['甲', '甲', '乙'].map((pupil, at) => ({ id: String(at + 1), name: pupil }))
  const records = [{ ...read(name, null, { 数学: '9.00' }), studentNo }]
  const joined = withScores(form, { subjects: subjectsIn(records), records }, roster)
  matchRows(joined, roster)
  expect(joined.rows.flatMap((one) => [one.scores.语文, one.scores.数学])).toEqual(scores)
  expect(joined.rows.map(({ studentId }) => studentId)).toEqual(
    ['1', null].slice(0, joined.rows.length),
  )
})

it.each<[string, string[], Array<string | null>]>([
  ['without numbers', ['', ''], [null, null]],
  ['with the numbers of both classes', ['02', '01'], [null, '1']],
  ['with numbers that are the same', ['01', '01'], [null, null]],
])(
  'knows a pupil in a table of the whole grade only if he is the one: %s',
  (_, numbers, owners) => {
    const roster = [
      { id: '1', name: '甲', studentNo: '01' },
      { id: '2', name: '乙', studentNo: '02' },
    ]
    const form = { ...newSheetForm(), classId: '5' }
    // Whoever looks at the names only finds him twice.
    const records = [
      ...numbers.map((studentNo, at) => ({ ...read('甲', 1, { 语文: `${at}` }), studentNo })),
      { ...read('乙', 2, { 语文: '8.00' }), studentNo: '' },
    ]
    const { rows } = withScores(form, { subjects: [], records }, roster)
    expect(rows.map(({ studentId }) => studentId)).toEqual([...owners, '2'])
    expect(rows.map(({ studentNo }) => studentNo)).toEqual(
      rows.map(({ studentId }) => (studentId === '1' ? '01' : '')),
    )
  },
)

it.each<[string, Array<Record<string, string>>, Array<[string | null, ...Array<number | null>]>]>([
  ['on two photos', [{ 语文: '9' }, { 语文: '9' }], [['1', 9, null]]],
  ['on a photo for each subject', [{ 语文: '9' }, { 数学: '8' }], [['1', 9, 8]]],
  ['on a photo where he was absent', [{ 语文: '9' }, { 数学: '' }], [['1', 9, null]]],
  [
    'in the place of a namesake',
    [{ 语文: '9' }, { 语文: '8' }],
    [
      [null, 9, null],
      [null, 8, null],
    ],
  ],
  [
    'in the place of an absent namesake',
    [{ 语文: '' }, { 语文: '8' }],
    [
      [null, null, null],
      [null, 8, null],
    ],
  ],
])('takes in a pupil whom the service has found %s', (_, found, rows) => {
  const records = found.map((scores) => read('甲', 1, scores))
  const roster = ['1', '2'].map((id) => ({ id, name: '甲' }))
  const subjects = [{ subject: '语文' }, { subject: '数学' }]
  const joined = withScores({ ...newSheetForm(), classId: '5' }, { subjects, records }, roster)
  expect(joined.rows.map(({ studentId, scores }) => [studentId, scores.语文, scores.数学])).toEqual(
    rows,
  )
})

it('proposes the chosen subjects, and adds them to a table that has scores', () => {
  const form = newSheetForm()
  form.rows = [newRow({ studentId: '7', name: '王小明', studentNo: '' }, form)]
  takeSubjects(form, [{ subject: '英语' }, { subject: '数学' }])
  expect(tableOf(form)).toEqual([['王小明', { 英语: null, 数学: null }]])
  form.rows[0].scores.英语 = 0
  takeSubjects(form, [{ subject: '物理' }, { subject: '数学' }])
  expect(tableOf(form)).toEqual([['王小明', { 英语: 0, 数学: null, 物理: null }]])
})

it('doubts only new scores above the full score, and the highest first', () => {
  const form = newSheetForm()
  addSubject(form, '英语')
  const row = newRow({ studentId: null, name: '王小明', studentNo: '' }, form)
  const before = [{ ...row, scores: { 语文: 110, 数学: 60, 英语: null } }]
  form.rows = [
    { ...row, key: 'other', scores: { 语文: null, 数学: 119, 英语: null } },
    { ...row, scores: { 语文: 110, 数学: 985, 英语: 100 } },
  ]
  const doubtful = aboveFullScore(changedScores(form, before), form)
  expect(doubtful.map(({ subject, score }) => [subject, score])).toEqual([
    ['数学', 985],
    ['数学', 119],
  ])
})
