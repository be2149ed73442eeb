/*
 * Checks which export formats a list of works offers and for which prompts there are three
 * polished versions.
 */
import { expect, it } from 'vitest'
import type { QuestionType } from '@/api/questions/questions'
import { exportMenu, hasPolishTypes } from './exportMenu'

// Only the essays that are marked as English lack polishWord; a missing subject is treated like
// Chinese.
it.each([
  ['Chinese essays', { isEssays: true, subject: 'Chinese' }, ['word', 'pdf', 'polishWord']],
  ['essays without a subject', { isEssays: true }, ['word', 'pdf', 'polishWord']],
  ['English essays', { isEssays: true, subject: 'English' }, ['word', 'pdf']],
  ['homework graded by AI', { isEssays: false, subject: 'Chinese' }, ['word', 'pdf']],
])('of %s there are %o', (_, works, expected) => {
  expect(Object.keys(exportMenu(works, () => {}))).toEqual(expected)
})

// A known type outweighs the official flag, as the first two rows show; the flag decides when the
// type is undefined.
it.each<[QuestionType | undefined, boolean, boolean]>([
  ['Full_Prompt', false, true],
  ['Short_Practice', true, false],
  ['Picture_Talk', false, false],
  [undefined, true, true],
  [undefined, false, false],
])(
  'a prompt of type %s, official: %s, offers three polished versions: %s',
  (type, official, is) => {
    expect(hasPolishTypes({ questionType: type, isOfficial: official })).toBe(is)
  },
)
