/*
 * Checks the choice of a unit's texts and the word counts against one unit of three texts.
 */
import { expect, it } from 'vitest'
import { countWords, toggleUnit, wordTablesOf } from './wordTables'

const text = (id: string, newWordCount: number) => ({
  id,
  textName: id,
  knowWordCount: 1,
  newWordCount,
  ciyuCount: 0,
  readAndWriteCount: 0,
})
const unit = { unit: '第一单元', textList: [text('a', 3), text('b', 4), text('c', 5)] }

// `x` belongs to no text of this unit, so it stays in both directions.
it.each([
  { chosen: ['b', 'x'], then: ['b', 'x', 'a', 'c'] },
  { chosen: ['c', 'x', 'a', 'b'], then: ['x'] },
])('a tap on a unit turns $chosen into $then', ({ chosen, then }) =>
  expect(toggleUnit(chosen, unit)).toEqual(then),
)

it('counts the words of the chosen texts in one table', () => {
  const [known, written] = wordTablesOf('六年级')
  // Texts a and c have 3 + 5 new words; `x` matches no text and adds nothing.
  expect(countWords([unit], ['a', 'c', 'x'], written)).toBe(8)
  expect(countWords([unit], ['a', 'c', 'x'], known)).toBe(2)
  expect(wordTablesOf('七年级').map(({ label }) => label)).toEqual(['读读写写'])
})
