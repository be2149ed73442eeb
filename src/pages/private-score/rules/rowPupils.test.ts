/*
 * Checks to whom the scores of a row belong while names, classes and rosters change. The tests
 * build a form with `formOf`, edit its rows or its class directly, let `matchRows`, `giveRow` or
 * `dropForeignPupils` change it in place, and then read the owners through `pupilIdOf`. An owner
 * of null means that no parents would get the scores.
 */
import { expect, it } from 'vitest'
import { dropForeignPupils, giveRow, matchRows, pupilIdOf } from './rowPupils'
import { newRow, newSheetForm } from './sheetForm'

/** Rows with their pupils' ids, as imported for class 1. */
function formOf(rows: Array<[name: string, studentId?: string]>, classId = '1') {
  // `newRow` copies the class from the form, so the rows are made while it is still 1. Another
  // `classId` is set afterwards, as if the teacher had switched.
  const form = { ...newSheetForm(), classId: '1' }
  form.rows = rows.map(([name, studentId = null]) =>
    newRow({ studentId, name, studentNo: '' }, form),
  )
  form.classId = classId
  return form
}
/**
 * Ids count from 1 by position: `rosterOf('乙', '甲')` gives 乙 the id 1 and 甲 the id 2.
 */
const rosterOf = (...names: string[]) =>
  names.map((name, index) => ({ id: String(index + 1), name, studentNo: `0${index + 1}` }))
const ownersIn = (form: ReturnType<typeof formOf>) =>
  form.rows.map((row) => pupilIdOf(row, form.classId))

it('gives the scores of a pupil to nobody of another name or class', () => {
  const form = formOf([['王小明', '7']])
  const [row] = form.rows
  row.name = '王小红'
  expect(ownersIn(form)).toEqual([null])
  // Spaces around a name don't make it another one.
  row.name = '王小明 '
  expect(ownersIn(form)).toEqual(['7'])
  form.classId = '2'
  expect(ownersIn(form)).toEqual([null])
  // A detour through another class takes no parents away.
  form.classId = '1'
  expect(ownersIn(form)).toEqual(['7'])
})

// Rows as name and id, the names on the roster, and the owners expected. A row without an id gets
// one only if a single pupil and a single ownerless row have the name, and that pupil has no row
// yet.
it.each<[string, Array<[string, string?]>, string[], Array<string | null>]>([
  ['a corrected name', [['甲', '1'], ['乙']], ['甲', '乙'], ['1', '2']],
  ['a name that is stretched', [['乙 丙']], ['甲', '乙丙'], ['2']],
  ['a name that is on no roster', [['丁']], ['甲', '乙'], [null]],
  ['a pupil who has a row', [['甲', '1'], ['甲']], ['甲'], ['1', null]],
  ['one of two namesakes', [['甲']], ['甲', '甲'], [null]],
  ['a namesake of one who has a row', [['甲', '1'], ['甲']], ['甲', '甲'], ['1', null]],
  ['a pupil of whom there are two rows', [['甲'], ['甲']], ['甲'], [null, null]],
])('finds the pupil of %s, if there is no doubt', (_, rows, names, owners) => {
  const form = formOf(rows)
  matchRows(form, rosterOf(...names))
  expect(ownersIn(form)).toEqual(owners)
})

it('finds the pupils of another class, and those whose names were exchanged', () => {
  const form = formOf([['甲', '8'], ['乙', '9'], ['丙']], '2')
  // The old ids 8 and 9 belong to class 1 and count for nothing here. 甲 is second on this roster
  // and so gets id 2 and number 02.
  matchRows(form, rosterOf('乙', '甲'))
  expect(ownersIn(form)).toEqual(['2', '1', null])
  expect(form.rows.map(({ studentNo }) => studentNo)).toEqual(['02', '01', ''])

  // Both rows lose their pupils by the exchange, so neither blocks the other, and each is matched
  // anew by its present name.
  form.rows[0].name = '乙'
  form.rows[1].name = '甲'
  matchRows(form, rosterOf('乙', '甲'))
  expect(ownersIn(form)).toEqual(['1', '2', null])
})

// What the renamed row holds, what the pupil's own row holds, and the scores after joining;
// undefined where both have a score in one subject, so that the rows stay apart.
it.each<[string, object, object, object | undefined]>([
  ['was added meanwhile', { 语文: 80 }, {}, { 语文: 80, 数学: null }],
  ['has other subjects', { 数学: 80 }, { 语文: 90 }, { 语文: 90, 数学: 80 }],
  ['has a score in the same subject', { 语文: 90, 数学: 80 }, { 语文: 90 }, undefined],
])('joins a row with a corrected name with that of a pupil who %s', (_, read, own, joined) => {
  const form = formOf([['甲二'], ['甲', '1']])
  const [row, other] = form.rows
  row.name = '甲'
  Object.assign(row.scores, read)
  Object.assign(other.scores, own)
  matchRows(form, rosterOf('甲'))
  // After joining, the pupil's former row is gone, which leaves one owner.
  expect(ownersIn(form)).toEqual(joined ? ['1'] : [null, '1'])
  if (joined) expect(form.rows[0].scores).toEqual(joined)
})

it.each<[string, string[], Array<string | null>]>([
  ['a pupil who has changed class', ['乙', '丙'], [null, '11']],
  ['a list that was deleted and entered again', ['甲', '乙'], ['10', '11']],
])('finds no parents under the old ids: %s', (_, names, owners) => {
  const published = formOf([
    ['甲', '1'],
    ['乙', '2'],
  ])
  const form = formOf([
    ['甲', '1'],
    ['乙', '2'],
  ])
  const roster = names.map((name) => ({
    id: name === '甲' ? '10' : name === '乙' ? '11' : '12',
    name,
  }))
  // The ids 1 and 2 are on no roster any more, but the published sheet has them, so they stay.
  matchRows(form, roster, published)
  expect(ownersIn(form)).toEqual(['1', '2'])
  // Without the published sheet the old ids are cleared, and the names are looked up again: 乙
  // becomes 11, and 甲 becomes 10 or nobody.
  matchRows(form, roster)
  expect(ownersIn(form)).toEqual(owners)
})

it('drops the pupils of another class, unless the table has scores', () => {
  const rows = () => formOf([['甲', '8'], ['乙', '9'], ['丙']])
  const namesIn = (form: ReturnType<typeof formOf>, classId: string) => {
    form.classId = classId
    dropForeignPupils(form)
    return form.rows.map(({ name }) => name)
  }
  expect(namesIn(rows(), '1')).toHaveLength(3)
  // 丙 was typed in and has no id, so he belongs to no other class's roster.
  expect(namesIn(rows(), '2')).toEqual(['丙'])
  // 甲 was absent in all subjects, and another class was only looked at.
  const form = rows()
  // A 0 is a score, and one in a single row is enough to keep them all.
  form.rows[1].scores.语文 = 0
  expect(namesIn(form, '2')).toHaveLength(3)
})

it('gives a row to the pupil whom the teacher chooses, in the place of an empty one', () => {
  const form = formOf([['甲', '1'], ['乙', '2'], ['已']])
  const [renamed, , misread] = form.rows
  renamed.name = '丙'
  // The row 已 becomes 乙 and replaces 乙's own row, which had no scores. The renamed first row
  // stays, though it still remembers id 1.
  giveRow(form, misread, rosterOf('甲', '乙')[1])
  expect(form.rows.map(({ name }) => name)).toEqual(['丙', '乙'])
  expect(ownersIn(form)).toEqual([null, '2'])

  // The first pupil's scores belong to the chosen row, whatever the other is called again.
  giveRow(form, misread, rosterOf('甲')[0])
  // `giveRow` has cleared the id that this row remembered, so its old name doesn't bring the pupil
  // back.
  renamed.name = '甲'
  expect(ownersIn(form)).toEqual([null, '1'])
})
