/*
 * Checks three-way merging of score sheets: the state that was opened, the one edited here and the
 * one stored by now. `recall` prepares the stored sheet with local keys and dropped pupils before
 * `mergeSheets` compares the three. `takeStored` does both for a draft and writes the result into
 * the form, with its `saved` copy as the opened state.
 */
import { expect, it } from 'vitest'
import { mergeSheets, recall, takeStored } from './mergedSheet'
import {
  addSubject,
  newRow,
  newSheetForm,
  removeSubject,
  renameSubject,
  type ScoreRow,
  type SheetForm,
} from './sheetForm'

type Row = [name: string, studentId: string | null, scores: ScoreRow['scores']]

/** As it is loaded: the rows have new keys each time. */
function sheetOf(...rows: Row[]) {
  const form = { ...newSheetForm(), classId: '1' }
  form.rows = rows.map(([name, studentId, scores]) => {
    // `newRow` supplies blank cells, so a test names just the scores it needs.
    const row = newRow({ studentId, name, studentNo: '' }, form)
    return { ...row, scores: { ...row.scores, ...scores } }
  })
  return form
}
const tableOf = ({ rows }: SheetForm) => rows.map(({ name, scores }) => [name, scores])
/**
 * A copy keeps the row keys, unlike a second call of `sheetOf`, so it stands for the same sheet
 * edited further.
 */
const copyOf = (form: SheetForm): SheetForm => JSON.parse(JSON.stringify(form))

it('keeps the subjects, pupils and scores that a colleague has saved in a published sheet', () => {
  const opened = sheetOf(
    ['甲', '1', { 语文: 60, 数学: 70 }],
    ['丙', null, { 语文: 62 }],
    ['乙', '2', {}],
  )
  const form = copyOf(opened)
  form.name = '期末考试'
  form.rows[0].scores.语文 = 99
  // The stored rows come in another order and under new keys. 甲 has a score changed on each side:
  // 语文 here, 数学 there.
  const now = sheetOf(
    ['乙', '2', { 数学: 91 }],
    ['丁', '4', { 语文: 50 }],
    ['甲', '1', { 语文: 60, 数学: 90 }],
    ['丙', null, { 语文: 82 }],
  )
  addSubject(now, '英语')
  // This must come before the merge: it finds each pupil's old row and hands its key to the stored
  // one.
  recall(now, opened, form)
  const merged = mergeSheets(opened, form, now)
  expect(merged.name).toBe('期末考试')
  expect(merged.subjects.map(({ name }) => name)).toEqual(['语文', '数学', '英语'])
  expect(tableOf(merged)).toEqual([
    ['乙', { 语文: null, 数学: 91, 英语: null }],
    ['丁', { 语文: 50, 数学: null, 英语: null }],
    ['甲', { 语文: 99, 数学: 90, 英语: null }],
    ['丙', { 语文: 82, 数学: null, 英语: null }],
  ])
  const keyOf = ({ rows }: SheetForm, name: string) => rows.find((row) => row.name === name)?.key
  for (const name of ['甲', '乙', '丙']) expect(keyOf(merged, name)).toBe(keyOf(form, name))
})

it('tells a deleted row from scores that the service has dropped with their pupil', () => {
  const opened = sheetOf(['甲', '1', { 语文: 60 }], ['乙', '2', { 语文: 70 }], ['丙', null, {}])
  const now = sheetOf()
  // 甲 has an id that the roster no longer knows, so the row is put back. 乙 is still in the roster
  // and 丙 never had an id, so their rows count as deleted by someone.
  recall(now, opened, opened, [{ id: '2', name: '乙' }])
  expect(tableOf(now)).toEqual([['甲', { 语文: 60, 数学: null }]])
})

it('keeps the scores of namesakes when the list of the class was entered anew', () => {
  const form = sheetOf(['甲', '1', { 语文: 60 }], ['甲', '2', { 语文: 70 }], ['乙', '3', {}])
  // Without a `saved` copy, `takeStored` returns at once and changes nothing.
  form.saved = copyOf(form)
  takeStored(form, sheetOf(), [
    { id: '11', name: '甲' },
    { id: '12', name: '甲' },
    { id: '13', name: '乙' },
  ])
  // The old ids are gone, so names must find the new ones. Two pupils are called 甲, so neither row
  // gets an id, while 乙 is found as 13.
  expect(form.rows.map(({ studentId, scores }) => [studentId, scores.语文])).toEqual([
    [null, 60],
    [null, 70],
    ['13', null],
  ])
})

it.each([
  ['the list of the class was entered anew', [{ id: '11', name: '甲' }], '11'],
  ['the list can’t be loaded', undefined, '1'],
])('keeps the table of a draft when %s', (_, roster, studentId) => {
  const form = sheetOf(['甲', '1', { 语文: 60 }])
  form.saved = copyOf(form)
  // Without a roster no id counts as known, so the row is put back all the same. Matching is
  // skipped then, and the old id 1 stays.
  takeStored(form, sheetOf(), roster)
  expect(form.rows).toMatchObject([{ studentId, name: '甲', scores: { 语文: 60 } }])
})

it('takes a row with another name for the same one, after each save', () => {
  const form = sheetOf(['甲', '1', { 语文: 60 }], ['乙', '2', {}])
  const roster = [
    { id: '1', name: '甲' },
    { id: '2', name: '乙' },
  ]
  // The name differs from the roster's, so the stored row comes back without an id. It is found by
  // name and number, and takes the id and original name from the local row.
  form.rows[0].name = '甲二'
  form.subjects[0].isCustom = true
  form.saved = copyOf(form)
  form.rows[0].scores.语文 = 70
  takeStored(form, sheetOf(['甲二', null, { 语文: 60 }], ['乙', '2', { 语文: 80 }]), roster)
  expect(tableOf(form)).toEqual([
    ['甲二', { 语文: 70, 数学: null }],
    ['乙', { 语文: 80, 数学: null }],
  ])
  // The stored sheet doesn't carry this mark; it is taken from the form's subject of the same
  // name.
  expect(form.subjects[0].isCustom).toBe(true)
})

it('leaves out the pupil whom a colleague has deleted while a subject was added', () => {
  const form = sheetOf(['甲', '1', { 语文: 60 }], ['乙二', null, { 语文: 70 }])
  form.saved = copyOf(form)
  // The new subject gives 乙二 a blank cell. The opened rows get the same cell before comparing, so
  // it is no edit that could hold back the deletion.
  addSubject(form, '英语')
  takeStored(form, sheetOf(['甲', '1', { 语文: 61 }]))
  expect(tableOf(form)).toEqual([['甲', { 语文: 61, 数学: null, 英语: null }]])
})

it('joins the scores of a pupil whom two teachers have added', () => {
  const opened = sheetOf(['甲', '1', {}])
  const edited = sheetOf(['甲', '1', {}], ['乙', '2', { 语文: 80 }], ['丙', null, { 语文: 70 }])
  // Both sides have added 乙 and 丙. A blank row is put into the opened sheet for each, so the
  // scores merge cell by cell: 80 and 90 are both kept. For 丙 both sides fill one cell, and the
  // edited sheet's 70 wins over 60.
  const now = sheetOf(['甲', '1', {}], ['乙', '2', { 数学: 90 }], ['丙', null, { 语文: 60 }])
  expect(tableOf(mergeSheets(opened, edited, now)).slice(1)).toEqual([
    ['乙', { 语文: 80, 数学: 90 }],
    ['丙', { 语文: 70, 数学: null }],
  ])
})

it.each([
  ['the teacher', (form: SheetForm, now: SheetForm) => [form, now]],
  ['a colleague', (form: SheetForm, now: SheetForm) => [now, form]],
])('keeps the scores of a subject that %s renames while the other enters them', (_, order) => {
  const opened = sheetOf(['甲', '1', { 语文: 60 }], ['乙', '2', { 语文: 70 }], ['丙', '3', {}])
  const form = copyOf(opened)
  const now = sheetOf(['甲', '1', { 语文: 60 }], ['乙', '2', { 语文: 70 }], ['丙', '3', {}])
  const [renaming, entering] = order(form, now)
  renameSubject(renaming, '语文', '作文')
  // Of the two pupils scored in 语文, 乙 alone keeps the score in the renaming sheet. One of two is
  // just enough to see a rename; 丙 was blank and doesn't count.
  renaming.rows[0].scores.作文 = 61
  entering.rows[1].scores.语文 = 71
  entering.rows[2].scores.语文 = 72
  // The rename is carried over to the opened sheet and the entering one first, so 71 and 72 land
  // in 作文.
  const merged = mergeSheets(opened, form, now)
  expect(merged.subjects.map(({ name }) => name)).toEqual(['作文', '数学'])
  expect(tableOf(merged)).toEqual([
    ['甲', { 作文: 61, 数学: null }],
    ['乙', { 作文: 71, 数学: null }],
    ['丙', { 作文: 72, 数学: null }],
  ])
})

it('takes a subject with other scores for another one', () => {
  const opened = sheetOf(['甲', '1', { 数学: 60 }], ['乙', '2', { 数学: 70 }])
  const form = sheetOf(['甲', '1', { 数学: 61 }], ['乙', '2', { 数学: 70 }])
  const now = copyOf(opened)
  removeSubject(now, '数学')
  addSubject(now, '英语')
  // 英语 stands where 数学 was, but none of the two scores agree, so it is no rename. 数学 had scores
  // when opened, so its removal holds, and the 61 entered here goes with it.
  Object.assign(now.rows[0].scores, { 英语: 90 })
  Object.assign(now.rows[1].scores, { 英语: 91 })
  expect(tableOf(mergeSheets(opened, form, now))).toEqual([
    ['甲', { 语文: null, 英语: 90 }],
    ['乙', { 语文: null, 英语: 91 }],
  ])
})

const replaceMaths = (form: SheetForm) => {
  removeSubject(form, '数学')
  addSubject(form, '英语')
}
const enter = (form: SheetForm, subject: string) => {
  for (const { scores } of form.rows) scores[subject] = 90
}

// Each case has the two changes that are made at the same time, and the subjects expected in the
// end.
it.each<[string, string[], Array<(form: SheetForm) => void>]>([
  ['replaced', ['语文', '英语', '数学'], [replaceMaths, (form) => enter(form, '数学')]],
  [
    'left out of a table with another one',
    ['语文', '数学'],
    [
      (form) => {
        enter(form, '语文')
        removeSubject(form, '数学')
      },
      (form) => {
        enter(form, '数学')
        removeSubject(form, '语文')
      },
    ],
  ],
])(
  'keeps what is entered in a subject that was empty when it was %s elsewhere',
  (_, names, changes) => {
    const opened = sheetOf(['甲', '1', {}], ['乙', '2', {}])
    // Each change is tried as the local and as the stored one, since the result mustn't depend on
    // who saved first.
    for (const [one, other] of [changes, changes.toReversed()]) {
      const [form, now] = [copyOf(opened), copyOf(opened)]
      one(form)
      other(now)
      // An empty subject that one side removed and the other filled is taken out of the opened
      // sheet. It then looks newly added, not deleted.
      const merged = mergeSheets(opened, form, now)
      // The order of the subjects may differ with the side, so names are compared sorted.
      expect(merged.subjects.map(({ name }) => name).sort()).toEqual([...names].sort())
      for (const { scores } of merged.rows) expect(scores).toMatchObject({ 数学: 90 })
      // The scores of 数学 must not turn up under its replacement; in the second case there is no
      // such cell.
      expect(merged.rows[0].scores.英语 ?? null).toBeNull()
    }
  },
)
