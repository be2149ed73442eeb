import { expect, it } from 'vitest'
import { subjectsIn, takeScores, takeSubjects } from './importedScores'
import { newSheetForm } from './sheetForm'

const records = [
  {
    studentId: 7,
    studentName: '王小明',
    items: [
      { subject: '数学', score: '95.50' },
      { subject: '音乐', score: '1.00' },
    ],
  },
  { studentName: '旁听生', studentNo: '9', items: [{ subject: '语文', score: '' }] },
]

it('puts the scores of a spreadsheet in the place of the table', () => {
  const form = newSheetForm()
  form.subjects[0].showsLevel = true
  form.subjects[0].standard.fullScore = 80
  const subjects = [
    { subject: '数学', sort: 1, fullScore: 150 },
    { subject: '语文', fullScore: 120 },
    { subject: '' },
    { subject: null },
  ]
  takeScores(form, { subjects, records, hasStandards: true })
  expect(form.subjects).toMatchObject([
    { name: '语文', showsLevel: true, standard: { fullScore: 120 } },
    { name: '数学', showsLevel: false, standard: { fullScore: 150 } },
  ])
  expect(form.rows).toMatchObject([
    { studentId: '7', name: '王小明', scores: { 语文: null, 数学: 95.5 } },
    { studentId: null, studentNo: '9', scores: { 语文: null, 数学: null } },
  ])
  expect(Object.keys(form.rows[0].scores)).toEqual(['语文', '数学'])

  takeScores(form, { subjects: [], records: [] })
  expect(form.subjects).toHaveLength(2)
  expect(form.rows).toEqual([])
})

it('finds the subjects of a photographed list, whose standards stay', () => {
  const form = newSheetForm()
  form.subjects[1].standard.fullScore = 80
  takeScores(form, { subjects: subjectsIn(records), records })
  expect(form.subjects).toMatchObject([
    { name: '数学', standard: { fullScore: 80 } },
    { name: '音乐' },
    { name: '语文' },
  ])
})

it('keeps the scores that were typed when the subjects are chosen again', () => {
  const form = newSheetForm()
  takeScores(form, { subjects: [], records })
  takeSubjects(form, [{ subject: '英语' }, { subject: '数学' }])
  expect(form.rows.map(({ name, scores }) => [name, scores])).toEqual([
    ['王小明', { 英语: null, 数学: 95.5 }],
    ['旁听生', { 英语: null, 数学: null }],
  ])
})
