/*
 * Checks which exports are on offer; only the keys and their order are compared, so an empty
 * function will do for `run`.
 */
import { expect, it } from 'vitest'
import { exportMenu } from './exportMenu'

it.each([
  ['Chinese essays', { isEssays: true, subject: 'Chinese' }, ['word', 'pdf', 'polishWord']],
  ['essays without a subject', { isEssays: true }, ['word', 'pdf', 'polishWord']],
  ['English essays', { isEssays: true, subject: 'English' }, ['word', 'pdf']],
  ['homework graded by AI', { isEssays: false, subject: 'Chinese' }, ['word', 'pdf']],
])('of %s there are %o', (_, works, expected) => {
  expect(Object.keys(exportMenu(works, () => {}))).toEqual(expected)
})
