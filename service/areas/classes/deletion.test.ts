// @vitest-environment node
import { afterEach, beforeEach, expect, it } from 'vitest'
import { sampleRunningBatch } from '@service/areas/essays/samples'
import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import { sampleDictationExport, sampleWordHomework } from '@service/areas/words/samples'
import type { Rows, Table } from '@service/core/tables'
import { classes, classTeachers, pupils, pupilsOf } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'
import { sampleAccounts, sampleClasses } from '@service/school/samples'
import { teachers } from '@service/school/teachers'
import { startServer, type LocalServer } from '@service/server'

let server: LocalServer

// The second teacher joins the class here, so that deleting that account has a dependent row to
// take along.
beforeEach(async () => {
  server = await startServer()
  const { newTeacher: colleague } = sampleAccounts(server)
  const { sunflowers } = sampleClasses(server)
  classTeachers(server.state).add({
    classId: sunflowers.id,
    teacherId: colleague.id,
    subject: '',
  })
})
afterEach(() => server.close())

/** The rows of every table, so that the tables of future areas are checked too. */
const allRows = () =>
  [...server.state.values.values()].flatMap(
    (value) => (value as Partial<Rows<Record<string, unknown>>>).all?.() ?? [],
  )

/** The ids, and the rows that name one of them in any field, directly or through other rows. */
function rowsDependingOn(ids: unknown[]): object[] {
  // Compares whole field values, so an id inside a list or a nested object isn't noticed. The row
  // that bears an id matches as well, through its own `id` field.
  const rows = allRows().filter((row) => Object.values(row).some((value) => ids.includes(value)))
  // Ids found for the first time widen the search, and known ones are dropped, so it ends even
  // when rows name each other. From a class it reaches the pupils, and through their ids the
  // parents bound to them.
  const more = rows.map(({ id }) => id).filter((id) => id && !ids.includes(id))
  return more.length ? rowsDependingOn([...ids, ...more]) : rows
}

it.each<[string, Table<unknown>, () => { id: string }]>([
  ['an account', teachers, () => sampleAccounts(server).teacher],
  ["a co-teacher's account", teachers, () => sampleAccounts(server).newTeacher],
  ['a class', classes, () => sampleClasses(server).sunflowers],
  ['a pupil', pupils, () => pupilsOf(server.state, sampleClasses(server).sunflowers.id)[0]],
  ['a word homework', allHomework, () => sampleWordHomework(server).open],
  ['a score sheet', allHomework, () => sampleScoreSheets(server).midterm],
])('deletes with %s every row that depends on it, and no other', (_, table, sample) => {
  const { id } = sample()
  // Worked out before the deletion, as the links can't be followed once rows are gone. The set
  // holds the row objects themselves, so later comparisons go by identity.
  const dependent = new Set(rowsDependingOn([id]))
  const others = allRows().filter((row) => !dependent.has(row))
  // The deleted row is in the set too, so a size of 1 would mean that nothing depends on it and
  // the case proves nothing.
  expect(dependent.size).toBeGreaterThan(1)

  table(server.state).delete(id)
  expect(allRows().filter((row) => dependent.has(row))).toEqual([])
  // Files belong to nobody, but those of exports are deleted with their jobs.
  const remaining = new Set(allRows())
  expect(others.filter((row) => !remaining.has(row) && !('bytes' in row))).toEqual([])
})

it('deletes the exported files and stops the grading of a deleted account', async () => {
  const file = server.url + sampleDictationExport(server).zipUrl
  const { waiting } = sampleRunningBatch(server)
  // Makes sure that the file can be fetched and the grading is under way beforehand, so that their
  // absence afterwards is due to the deletion.
  expect((await fetch(file)).status).toBe(200)
  expect(waiting[0].gradingRun).toBeDefined()

  teachers(server.state).delete(sampleAccounts(server).teacher.id)
  expect((await fetch(file)).status).toBe(404)
  // `waiting` still refers to the row objects after the account is gone, which is how the end of
  // the run can be seen.
  expect(waiting[0].gradingRun).toBeUndefined()
})
