import { expect, it } from 'vitest'
import type { EssayQuestion, QuestionType } from '@/api/questions/questions'
import { newPrompt } from './newPrompt'
import { homeworkEditor } from './promptEditors'
import { toForm, toQuestion, type EditedQuestion, type PromptForm } from './promptForm'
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
const change = (form: PromptForm, changes: Partial<EditedQuestion>): PromptForm => ({
  ...form,
  question: { ...form.question, ...changes },
})

const look = (form: PromptForm, ...tabs: PromptTab[]) =>
  tabs.reduce(
    (shown, tab) => (tab === 'unit' ? withUnitTab(shown) : withKind(shown, tab, homeworkEditor)),
    form,
  )

it.each<[QuestionType, Partial<EditedQuestion>]>([
  ['Short_Practice', { score: '15', questionTypeName: '小练笔', writingRequest: '写一个场面' }],
  ['Semi_Prompt', { score: '40', questionTypeName: '', name: '秋游趣事' }],
  ['Open_Prompt', { score: '40', questionTypeName: '题目自拟', wordNumMax: 500 }],
])('%s has its own fields, and all that was written: %o', (kind, fields) => {
  expect(look(toForm(stored, homeworkEditor), kind).question).toMatchObject(fields)
})

it.each<[Partial<EssayQuestion>, PromptTab[]]>([
  [{}, ['unit', 'Full_Prompt']],
  [{}, ['Short_Practice', 'Full_Prompt']],
  [{}, ['Short_Practice', 'Semi_Prompt', 'unit', 'Open_Prompt', 'Full_Prompt']],
  [{ questionType: undefined, isOfficial: true }, ['Short_Practice', 'unit']],
  [{ questionType: 'Short_Practice', score: 20, wordNum: 80 }, ['Open_Prompt', 'Short_Practice']],
])('%o is the same after a look at %j, which is no work', (fields, tabs) => {
  const record = { ...stored, ...fields }
  const form = toForm(record, homeworkEditor)
  const after = look(form, ...tabs)
  expect(toQuestion(after)).toEqual(toQuestion(form))
  expect(after.isUnitTab).toBe(form.isUnitTab)
  for (const shown of [after, look(form, tabs[0])]) {
    expect(JSON.stringify(workIn(shown))).toBe(JSON.stringify(workIn(form)))
  }
})

it('finds no work in a look at the openings of an English question, which has none', () => {
  const english = { ...stored, subject: 'English', questionType: 'Open_Prompt' } as const
  const form = toForm({ ...english, paragraphBegin: null }, homeworkEditor)
  const after = look(form, 'Continue_Writing', 'Open_Prompt')
  expect(JSON.stringify(workIn(after))).toBe(JSON.stringify(workIn(form)))
})

it('finds a tab as it was left, and counts its title as work', () => {
  const form = toForm(stored, homeworkEditor)
  const semi = look(form, 'Semi_Prompt')
  const typed = change(semi, { questionTypeName: '今天真___', score: '50' })
  const left = look(typed, 'Full_Prompt')
  expect(left.question).toMatchObject({ questionTypeName: '秋游趣事', score: '40' })
  expect(look(left, 'Semi_Prompt').question).toEqual(typed.question)
  for (const shown of [typed, left]) expect(workIn(shown)).not.toEqual(workIn(form))
})

it('leaves a short practice for an essay of the usual length', () => {
  const practice = toForm({ ...stored, questionType: 'Short_Practice', score: 15 }, homeworkEditor)
  const usual = { score: '30', wordNum: 300, wordNumMax: null }
  expect(look(practice, 'Open_Prompt').question).toMatchObject(usual)
  expect(look(practice, 'unit').question).toEqual(practice.question)
})

it.each([
  { name: '秋游趣事', now: '秋游趣闻' },
  { name: '第三周作文', now: '第三周作文' },
  { name: '', now: '' },
])('with a corrected title, the name "$name" becomes "$now"', ({ name, now }) => {
  const { question } = toForm({ ...stored, name }, homeworkEditor)
  expect(withTitle(question, '秋游趣闻')).toMatchObject({ questionTypeName: '秋游趣闻', name: now })
})
