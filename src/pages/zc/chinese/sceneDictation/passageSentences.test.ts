/*
 * Checks how passages split into sentences and how blanks move when one sentence is cut out.
 */
import { expect, it } from 'vitest'
import { sentenceOf, splitPassageSentences, wholePassage } from './passageSentences'

const passage = (content: string, ...marked: string[]) => ({
  id: '1',
  name: '村居',
  content,
  textMark: marked.map((text) => {
    // Marks the first occurrence, so a marked text should be unique up to there.
    const start = content.indexOf(text)
    return { start, end: start + text.length, text }
  }),
})

it.each([
  ['草长莺飞二月天。拂堤杨柳醉春烟。', ['草长莺飞二月天。', '拂堤杨柳醉春烟。']],
  ['他说：“快看。”我们都抬起头。\n', ['他说：“快看。”', '我们都抬起头。']],
  ['儿童散学归来早', ['儿童散学归来早']],
  ['', []],
])('%j has the sentences %j', (content, sentences) =>
  expect(splitPassageSentences(passage(content))).toEqual(sentences),
)

it('keeps the blanks of a sentence on their characters', () => {
  const poem = passage('草长莺飞。\n杨柳醉春烟。', '草长', '飞。\n杨', '春烟')
  const { content, textMark } = sentenceOf(poem, '\n杨柳醉春烟。')
  // The sentence starts at 6 once trimmed. The blank from 3 to 7 is clipped to 0 to 1, and '草长'
  // falls away.
  expect(textMark).toEqual([
    { start: 0, end: 1, text: '杨' },
    { start: 3, end: 5, text: '春烟' },
  ])
  for (const { start, end, text } of textMark) expect(content.slice(start, end)).toBe(text)
  expect(wholePassage(poem).textMark).toEqual(poem.textMark)
})
