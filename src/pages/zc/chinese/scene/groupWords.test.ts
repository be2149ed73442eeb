/*
 * Checks the group sizes; the doubled blank in '1  2' holds an empty word, hence '1 '.
 */
import { expect, it } from 'vitest'
import { groupWords } from './groupWords'

it.each([
  ['1 2 3 4 5', 2, ['1 2', '3 4', '5']],
  ['1 2 3 4 5', 0, ['1 2 3 4 5']],
  ['1  2', 2, ['1 ', '2']],
  ['', 4, ['']],
])('"%s" in groups of %i', (text, size, groups) => expect(groupWords(text, size)).toEqual(groups))
