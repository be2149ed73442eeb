/*
 * Checks that a sheet survives the way to the service and back: `draftOf` makes what is sent,
 * `readSheet` reads a reply, and `fillForm` puts it into a form. `settingsOf` and `workOf` serve
 * to compare two forms, the one for settings and the other for work that would be lost. The
 * remaining tests cover changes to subjects and levels and the reading of exam days. The forms are
 * plain objects that the helpers change in place.
 */
import { expect, it } from 'vitest'
import { readSheet } from '@/api/scores/sheets'
import { timeOfExamDay } from './examDay'
import { addLevel, defaultStandard } from './levels'
import {
  addSubject,
  newRow,
  newSheetForm,
  refusedName,
  removeSubject,
  renameSubject,
  workOf,
} from './sheetForm'
import { draftOf, editOf, fillForm, settingsOf, takeSaved } from './storedSheet'

/** A sheet of three subjects with one pupil, who missed the second. */
function sampleForm() {
  const form = newSheetForm()
  addSubject(form, '英语')
  form.classId = '9'
  // A name of mere spaces, for which the draft is expected to carry the default name.
  form.name = '  '
  form.examDay = '2026年6月1日'
  form.subjects[2].showsLevel = true
  const row = newRow({ studentId: '7', name: '王小明', studentNo: '' }, form)
  // One cell of each kind: a real 0, a blank for absence, and a figure still being typed, which is
  // sent as 5.
  form.rows = [{ ...row, scores: { 语文: 0, 数学: null, 英语: '5.' } }]
  return form
}

it('sends a sheet, and reads it back with the same scores and settings', () => {
  const form = sampleForm()
  const draft = draftOf(form)
  // Months count from 0 in `Date`, so 5 is June. One subject of three shows levels, which makes
  // the scope PART.
  expect(draft).toMatchObject({
    sheetId: null,
    classId: 9,
    name: '考试成绩',
    examTime: new Date(2026, 5, 1).getTime(),
    levelScope: 'PART',
    levelSubjects: ['英语'],
  })
  expect(draft.subjects[1]).toEqual({
    subject: '数学',
    fullScore: 100,
    analysisRule: null,
    scoreLevel: { subjectName: '数学', ...defaultStandard() },
    sort: 1,
  })
  // The absent 数学 goes out as 0, so `isAbsent` alone tells it from the real 0 in 语文.
  expect(draft.records[0]).toEqual({
    studentId: '7',
    studentName: '王小明',
    studentNo: '',
    items: [
      { subject: '语文', score: 0, isAbsent: false, remark: '' },
      { subject: '数学', score: 0, isAbsent: true, remark: '' },
      { subject: '英语', score: 5, isAbsent: false, remark: '' },
    ],
  })
  // An edit leaves `remark` out, whereas the draft sends an empty one.
  expect(editOf(form).records[0].items[0]).not.toHaveProperty('remark')

  // `step` is taken out of the sheet because the reply below carries its own, 4 instead of 1.
  const { subjects, records, step, ...sheet } = draft
  const loaded = newSheetForm()
  // The subjects return in reverse, so their order differs from the one sent.
  const data = { sheet: { ...sheet, id: 3 }, subjects: subjects.toReversed(), students: records }
  fillForm(loaded, readSheet({ data: { ...data, step: 4, className: '四年级2班' } }))
  expect([step, loaded.step, loaded.sheetId, loaded.className]).toEqual([1, 4, '3', '四年级2班'])
  expect(loaded.rows[0].scores).toEqual({ 语文: 0, 数学: null, 英语: 5 })
  expect(settingsOf(loaded)).toEqual(settingsOf(form))
})

it('belongs to the sheet that it was first saved as', () => {
  const form = sampleForm()
  // The second save may not move the form to sheet 5, but its first record is taken over. Numbers
  // become texts.
  takeSaved(form, { sheetId: 3, recordId: 4 })
  takeSaved(form, { sheetId: 5, recordId: 6 })
  expect(form).toMatchObject({ sheetId: '3', firstRecordId: '6' })
})

it('is lost work only with pupils or photos, wherever the teacher is with them', () => {
  const form = newSheetForm()
  const place = { step: 2, classId: '7', className: '苹果班', name: '月考' }
  // With neither photos nor rows `workOf` is 0 whatever else is set, so the two are equal despite
  // the new name.
  expect(workOf({ ...form, ...place })).toEqual(workOf(form))
  expect(workOf({ ...form, photos: [{ imgUrl: 'a.jpg' }] })).not.toEqual(workOf(form))

  const filled = sampleForm()
  // Step and ids aren't part of the work, but the name is as soon as there are rows.
  expect(workOf({ ...filled, step: 4, sheetId: '5', firstRecordId: '6' })).toEqual(workOf(filled))
  expect(workOf({ ...filled, name: '月考' })).not.toEqual(workOf(filled))
})

it('keeps what a stored sheet leaves out', () => {
  const form = sampleForm()
  // This reply has no subjects, class or pupils. Subjects and class stay, the rows are emptied,
  // and the one switch it brings is merged into the others.
  fillForm(form, readSheet({ sheetVO: { id: '3', statConfig: { showClassRank: true } } }))
  expect(form.subjects.map(({ name }) => name)).toEqual(['语文', '数学', '英语'])
  expect(form.visible).toMatchObject({ showSubjectScore: true, showClassRank: true })
  expect(form).toMatchObject({ classId: '9', step: 1, rows: [] })
  // 英语 showed levels before, but a sheet without a scope is expected to end that.
  expect(settingsOf(form).levelScope).toBe('NONE')
})

// Scope, expected full score, and lowest score of an A: 90 percent of it, so 108 of 120 or 90 of
// 100.
it.each([
  ['NONE', 120, 108],
  ['ALL', 100, 90],
] as const)('begins levels with the full score of the analysis: %s', (levelScope, fullScore, a) => {
  const form = newSheetForm()
  // The second subject has no rule and is expected to get the default standard in both cases.
  const subjects = [{ subject: '语文', analysisRule: { fullScore: 120 } }, { subject: '数学' }]
  fillForm(form, readSheet({ sheetVO: { id: '3', levelScope }, subjects }))
  expect(form.subjects.map(({ standard }) => standard)).toMatchObject([
    { fullScore, levels: [{ label: 'A', minScore: a }, {}, {}, {}, {}] },
    defaultStandard(),
  ])
})

it('moves the cells and the settings of a subject with its name', () => {
  const form = sampleForm()
  // Differs from the default of 100, so the check below can tell a moved standard from a new one.
  form.subjects[2].standard.fullScore = 120
  renameSubject(form, '英语', '外语')
  removeSubject(form, '数学')
  // The half-typed "5." moves as it is; renaming doesn't settle cells.
  expect(form.rows[0].scores).toEqual({ 语文: 0, 外语: '5.' })
  expect(form.subjects[1]).toMatchObject({
    name: '外语',
    showsLevel: true,
    standard: { fullScore: 120 },
  })
  // 数学 was removed above, so its name is free again.
  const names = form.subjects.map(({ name }) => name)
  expect(refusedName(names, '总分')).toContain('统计列')
  expect(refusedName(names, '语文')).toContain('已存在')
  expect(refusedName(names, '数学')).toBeUndefined()
})

it('adds a level below the last one, with the next letter', () => {
  const standard = defaultStandard()
  // The gap is in the middle, yet the new level is expected at the end, with 0 as its lowest
  // score.
  standard.levels.splice(1, 1)
  addLevel(standard)
  expect(standard.levels.at(-1)).toEqual({ label: 'E', minScore: 0 })
  const empty = { ...standard, levels: [] }
  addLevel(empty)
  expect(empty.levels).toEqual([{ label: 'A', minScore: 0 }])
})

it('takes an unreadable exam day for now', () => {
  // The clock runs on between the two calls, hence a tolerance of ten seconds instead of equality.
  expect(Math.abs(timeOfExamDay('下周') - Date.now())).toBeLessThan(10_000)
  // The form with dashes is read too, as midnight in local time.
  expect(timeOfExamDay('2026-03-05')).toBe(new Date(2026, 2, 5).getTime())
})
