/*
 * Feeds the edit found by `diffTexts` into `shiftMarks` and checks where one mark ends up. The two
 * are tested together because the marks depend on where the edit is thought to lie.
 */
import { expect, it } from 'vitest'
import { diffTexts, shiftMarks } from './shiftMarks'

/**
 * Each numeral stands at the position it names, so the ranges below can be read off the text.
 */
const text = '零一二三四五六七八九'

// When 五六 is replaced by three characters, the edit is at 5 with lengths 2 and 3. A mark from 3 to
// 6 begins before it and ends within it, so it is cut to 3 to 5.
it.each([
  ['nothing changed', text, [5, 6], [5, 6]],
  ['typed before a mark', '零一二三四新五六七八九', [5, 6], [6, 7]],
  ['typed after a mark', '零一二三四五新六七八九', [5, 6], [5, 6]],
  ['pasted further before it', '零一二三新新新四五六七八九', [5, 6], [8, 9]],
  ['typed inside it', '零一二三新四五六七八九', [3, 6], [3, 7]],
  ['its character deleted', '零一二三四六七八九', [5, 6], undefined],
  ['deleted before it', '二三四五六七八九', [5, 6], [3, 4]],
  ['its end deleted', '零一二三四八九', [3, 6], [3, 5]],
  ['its start deleted', '零四五六七八九', [3, 6], [1, 3]],
  ['its middle deleted', '零一二三五六七八九', [3, 6], [3, 5]],
  ['typed over by as many', '零一二三四新六七八九', [5, 6], [5, 6]],
  ['typed over by more', '零一二三四新新六七八九', [5, 6], undefined],
  ['typed over before it by more', '零一二新新新四五六七八九', [5, 6], [7, 8]],
  ['typed over before it by fewer', '零新三四五六七八九', [5, 6], [4, 5]],
  ['its end typed over by more', '零一二三四新新新七八九', [3, 6], [3, 5]],
  ['its start typed over by fewer', '零一新五六七八九', [3, 6], [3, 4]],
])('%s', (_, changed, [start, end], expected) => {
  // A mark that was removed leaves an empty list, so `shifted` is undefined, as in the rows that
  // expect it.
  const [shifted] = shiftMarks([{ start, end, text: '旧' }], diffTexts(text, changed))
  expect(shifted).toEqual(expected && { start: expected[0], end: expected[1], text: '旧' })
})

// The common beginning is matched first and uses up all three old characters, which leaves
// position 3 for the new one.
it('takes a character typed into a run of equal ones as the last of them', () => {
  expect(diffTexts('哈哈哈', '哈哈哈哈')).toEqual({
    type: 'insert',
    position: 3,
    oldLength: 0,
    newLength: 1,
  })
})
