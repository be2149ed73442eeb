/*
 * Checks paired class rules on the same partial record, so that a row shows where their answers
 * differ.
 */
import { expect, it } from 'vitest'
import { hasCreatorRole, isCoTaught, joinCodeOf, transferCodeOf } from './classRules'

// With neither field both answers are false, so one is not the other's negation.
it.each([
  [{ role: 'Creator', isCreator: false }, true, false],
  [{ role: 'CoTeacher', isCreator: true }, false, true],
  [{ isCreator: true }, true, false],
  [{ role: null, isCreator: false }, false, true],
  [{}, false, false],
])('reads the role from %j', (record, creator, coTaught) => {
  expect([hasCreatorRole(record), isCoTaught(record)]).toEqual([creator, coTaught])
})

// An empty password is passed over like null; only the transfer code then tries `classPassword`,
// ahead of `classCode`.
it.each([
  [{ password: 'A', classCode: 'B', classPassword: 'C' }, 'A', 'A'],
  [{ password: null, classCode: 'B', classPassword: 'C' }, 'B', 'C'],
  [{ classCode: 'B' }, 'B', 'B'],
  [{ password: '', classPassword: 'C' }, '', 'C'],
  [{}, '', ''],
])('reads the codes from %j', (record, join, transfer) => {
  expect([joinCodeOf(record), transferCodeOf(record)]).toEqual([join, transfer])
})
