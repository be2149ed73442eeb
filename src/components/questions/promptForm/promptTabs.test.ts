/*
 * Checks what a change of tab or title does to a stored question, and which of its contents count
 * as work. Stored fields become a form, taps transform it one after another, and the resulting
 * question or its work is compared.
 */
import { expect, it } from 'vitest'
import type { EssayQuestion } from '@/api/questions/questions'
import { newPrompt } from './newPrompt'
import { homeworkEditor } from './promptEditors'
import { toForm, toQuestion, type EditedQuestion } from './promptForm'
import { withKind, withTitle, withUnitTab, workIn, type PromptTab } from './promptTabs'

const stored: EssayQuestion = {
  ...toQuestion(newPrompt(homeworkEditor)),
  name: '秋游趣事',
  questionType: 'Full_Prompt',
  questionTypeName: '秋游趣事',
  writingRequest: '写一个场面',
  wordNumMax: 500,
  score: 40,
}

/**
 * Each tap works on the form that the one before it left, because leaving a short practice changes
 * the score and word counts.
 */
const look = (fields: Partial<EssayQuestion>, ...tabs: PromptTab[]) =>
  tabs.reduce(
    (shown, tab) => (tab === 'unit' ? withUnitTab(shown) : withKind(shown, tab, homeworkEditor)),
    toForm({ ...stored, ...fields }, homeworkEditor),
  )

const written = { name: '秋游趣事', writingRequest: '写一个场面' }
const usual = { wordNum: 300, wordNumMax: null }
// A short practice sets the score to 15. Leaving it turns 15 into 30 and resets the word counts to
// 300 and null, while a score of 20 stays.
it.each<[Partial<EssayQuestion>, PromptTab[], Partial<EditedQuestion>]>([
  [{}, ['Semi_Prompt'], { questionTypeName: '', score: '40', wordNumMax: 500 }],
  [{}, ['Open_Prompt', 'Full_Prompt'], { questionTypeName: '', score: '40' }],
  [{}, ['unit'], { questionType: 'Full_Prompt', questionTypeName: '秋游趣事', score: '40' }],
  [{}, ['Short_Practice'], { questionTypeName: '小练笔', score: '15', wordNumMax: 500 }],
  [{}, ['Short_Practice', 'Open_Prompt'], { questionTypeName: '题目自拟', score: '30', ...usual }],
  [{ questionType: 'Short_Practice', score: 20 }, ['Open_Prompt'], { score: '20', ...usual }],
  [{ questionType: 'Short_Practice', score: 15 }, ['unit'], { score: '30', ...usual }],
])('%o after taps on %j: %o', (fields, tabs, question) => {
  expect(look(fields, ...tabs).question).toMatchObject({ ...written, ...question })
})

it('finds no work in taps on the tabs of a question without a title', () => {
  const open = { questionType: 'Open_Prompt', questionTypeName: '题目自拟', score: 30 } as const
  const tabs = ['Semi_Prompt', 'Short_Practice', 'unit', 'Continue_Writing'] as const
  // Compares after every tap, so that a difference in between can't be hidden by the last one.
  tabs.forEach((_, index) =>
    expect(workIn(look(open, ...tabs.slice(0, index + 1)))).toEqual(workIn(look(open))),
  )
  // 35 is neither of the scores that the app gives, 15 and 30, so it counts as work.
  expect(workIn(look({ ...open, score: 35 }))).not.toEqual(workIn(look(open)))
})

// The name follows the title only where both were equal; an empty name stays empty.
it.each([
  { name: '秋游趣事', now: '秋游趣闻' },
  { name: '第三周作文', now: '第三周作文' },
  { name: '', now: '' },
])('with a corrected title, the name "$name" becomes "$now"', ({ name, now }) => {
  const { question } = toForm({ ...stored, name }, homeworkEditor)
  expect(withTitle(question, '秋游趣闻')).toMatchObject({ questionTypeName: '秋游趣闻', name: now })
})
