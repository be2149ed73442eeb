/*
 * Checks the pure functions that prepare revisions for display and adoption. Records are built
 * from a generated Base revision, and each case changes only the fields it is about. Word counts
 * and layout depend on the language, adoption on the generation status and the current mark.
 */
import { expect, it } from 'vitest'
import type { PolishRecord } from '@/api/essays/customPolish'
import { adoptable, canAdoptAll, comparison, countEditedWords, layOut } from './revisions'

const revision = (changes: Partial<PolishRecord>) =>
  ({ polishType: 'Base', generationStatus: 'Success', ...changes }) as PolishRecord

// In the second row the blanks go and 2024 becomes a single 0, which leaves 0年，我上学。 with seven
// characters, punctuation included. In the third row the line break vanishes without a space, so
// dayI is one word and the count is three.
it.each([
  ['Chinese', '', 0],
  ['Chinese', '2024 年，\n我上学。', 7],
  ['English', 'One  day\nI ran.', 3],
])('%s: "%s" counts %i', (language, text, count) => {
  expect(countEditedWords(text, language)).toBe(count)
})

// The first row mixes a literal \n with a real line break; the empty line between them is dropped.
// The long first line has 15 characters, one more than a title may have, so it stays a paragraph.
it.each([
  ['Chinese', '我的书店\\n\n 很小。 ', '我的书店', ['很小。']],
  ['Chinese', '只有一段', undefined, ['只有一段']],
  ['Chinese', '十五个字以上的第一行不是标题啊\n很小。', undefined, 2],
  ['English', 'My Shop\nIt is small.', undefined, 2],
])('%s: lays out "%s"', (language, content, title, paragraphs) => {
  const essay = layOut(revision({ content }), language)
  expect(essay.title).toBe(title)
  if (typeof paragraphs === 'number') expect(essay.paragraphs).toHaveLength(paragraphs)
  else expect(essay.paragraphs).toEqual(paragraphs)
})

it('adopts all only when every revision is written, and never one twice', () => {
  const [adopted, fresh] = [revision({ isCurrent: true }), revision({ id: '2' })]
  expect([canAdoptAll([adopted, fresh]), adoptable([adopted, fresh])]).toEqual([true, [fresh]])
  const outdated = revision({ id: '3', baseOutdated: true })
  expect(adoptable([outdated, fresh])).toEqual([outdated, fresh])
  expect(canAdoptAll([adopted])).toBe(false)
  // `every` holds for an empty list, so it is the lack of anything to adopt that makes this false.
  expect(canAdoptAll([])).toBe(false)
  expect(canAdoptAll([fresh, revision({ generationStatus: 'Failed' })])).toBe(false)
})

it('says why there is no comparison', () => {
  const none = (polishType: PolishRecord['polishType'], mode: 'diff' | 'baseDiff') =>
    comparison(revision({ polishType }), mode).none
  expect(none('Model', 'diff')).toBe('习作升格不提供与原文的逐字对比。')
  expect(none('Base', 'diff')).toBe('修改后与学生原文没有差异。')
  expect(none('Model', 'baseDiff')).toBe('本次修改前后没有差异。')
})
