/*
 * Checks how cards and roster are split into scanned and missing pupils, and how scores are sorted
 * and coloured.
 */
import { expect, it } from 'vitest'
import { rosterOf } from '@/pages/agent/answer-sheet/roster'
import { recognizedCard, storedCards } from '@/pages/agent/answer-sheet/scannedCards'
import { byScore, pupilsInView, scoreColor } from './pupilLists'

const roster = [
  ...rosterOf('1', [
    { id: '10', studentNo: '1', name: '王一' },
    { id: '11', studentNo: '2', name: '张三' },
  ]),
  ...rosterOf('2', [{ id: '20', studentNo: '3', name: '李二' }]),
]
/**
 * One card is fresh and two come from storage; number 9 is in no class of the roster.
 */
const cards = [
  recognizedCard({ score: 70 }, roster[0], 1),
  ...storedCards([
    { id: '5', studentNo: '3', student_id: '20', score: 90 },
    { id: '6', studentNo: '9', name: '外班', score: 70 },
  ]),
]

// Without a class all cards are shown, but the size counts roster pupils: 3, not including number
// 9.
it.each([
  ['1', ['1'], ['张三'], 2],
  ['2', ['3'], [], 1],
  [undefined, ['1', '3', '9'], ['张三'], 3],
])('in class %s, the cards %j are there and %j are missing', (classId, numbers, names, size) => {
  const view = pupilsInView(cards, roster, classId)
  expect(view.scanned.map(({ studentNo }) => studentNo)).toEqual(numbers)
  expect(view.missing.map(({ name }) => name)).toEqual(names)
  expect(view.size).toBe(size)
})

it('sorts by score, and keeps the order of equal ones', () => {
  // Numbers 1 and 9 both have 70 points and keep their order.
  expect(byScore(cards).map(({ studentNo }) => studentNo)).toEqual(['3', '1', '9'])
  const [green, blue, red] = [90, 60, 59.5].map(scoreColor)
  // A missing score counts as 0.
  expect([89.9, undefined].map(scoreColor)).toEqual([blue, red])
  expect(green).not.toBe(blue)
})
