/*
 * Checks the way of a question from its stored record through `toForm` to the edited form and
 * through `toQuestion` back to the body that is sent. Most cases start from one complete record
 * and vary a few fields, so the expected values show just what that round trip changes. Picked
 * questions and new ones, which also pass through `toForm`, are tested at the end.
 */
import { beforeEach, expect, it } from 'vitest'
import type { EssayQuestion } from '@/api/questions/questions'
import { storedValues } from '@/testSupport'
import { newPrompt } from './newPrompt'
import { homeworkEditor, ownQuestionEditor } from './promptEditors'
import {
  toForm,
  toPickedForm,
  toQuestion,
  type EditedQuestion,
  type PromptForm,
} from './promptForm'

// `newPrompt` takes its defaults from storage, so values left by an earlier test would change
// them.
beforeEach(() => storedValues.names().forEach(storedValues.remove))

const stored: EssayQuestion = {
  id: '7',
  name: '秋游趣事',
  subject: 'Chinese',
  grade: 'GRADE_4',
  gradeStr: '四年级',
  style: 'Narration',
  questionType: 'Full_Prompt',
  questionTypeName: '秋游趣事',
  correctRequest: '语句通顺',
  writingRequest: '写一个场面',
  wordNum: 300,
  wordNumMax: 500,
  score: 40,
}
/**
 * Copies the form as if the teacher had typed, and leaves the built-in flags as `toForm` set them.
 */
const change = (form: PromptForm, changes: Partial<EditedQuestion>): PromptForm => ({
  ...form,
  question: { ...form.question, ...changes },
})

it('sends fields back that it does not know', () => {
  const unknown = { ...stored, unit: '一单元', extra: [1] }
  // `unit` and `extra` pass through untouched. The three empty fields are added on the way: the
  // essay by `toForm`, the picture fields by `toQuestion`, since this kind has no picture.
  expect(toQuestion(toForm(unknown, homeworkEditor), 500)).toEqual({
    ...unknown,
    sampleEssay: '',
    cover: '',
    imgContent: '',
  })
})

// Each row has its title, the stored fields, the edits and what must be sent. An empty standard is
// sent as null because `toForm` marked it as built in.
it.each<[string, Partial<EssayQuestion>, Partial<EditedQuestion>, object]>([
  ['no standard', { correctRequest: null }, {}, { correctRequest: null }],
  ['an empty standard', { correctRequest: '' }, {}, { correctRequest: null }],
  [
    'an added standard',
    { correctRequest: null },
    { correctRequest: '多' },
    { correctRequest: '多' },
  ],
  ['no task', { writingRequest: null }, {}, { writingRequest: null }],
  ['no limits', { wordNum: null, wordNumMax: null }, {}, { wordNum: null, wordNumMax: null }],
  ['a removed limit', {}, { wordNumMax: null }, { wordNumMax: null, clearWordNumMax: true }],
  ['a title as name', { name: '' }, {}, { name: '秋游趣事' }],
  ['a typed score', {}, { score: '50' }, { score: 50 }],
  ['a cover left over', { cover: 'a.jpg', imgContent: '花' }, {}, { cover: '', imgContent: '' }],
])('%s: stored %o, changed to %o, sent as %o', (_, fields, typed, sent) => {
  const record = { ...stored, ...fields }
  const form = change(toForm(record, homeworkEditor), typed)
  // The stored maximum tells a limit that was removed (500, then null) from one that never
  // existed; only the first needs the flag.
  const body = toQuestion(form, record.wordNumMax)
  expect(body).toMatchObject(sent)
  // `toMatchObject` ignores additional keys, so an unwanted flag would go unnoticed without this.
  expect('clearWordNumMax' in body).toBe('clearWordNumMax' in sent)
})

it('numbers the openings anew', () => {
  // Each content repeats its old number, so the result shows that 1, 3, 4 became 1, 2, 3 in the
  // same order.
  const paragraphBeginList = [1, 3, 4].map((paragraphNo) => ({
    paragraphNo,
    content: `${paragraphNo}`,
  }))
  const english = { ...stored, subject: 'English', questionType: 'Continue_Writing' } as const
  const form = toForm({ ...english, paragraphBegin: { paragraphBeginList } }, ownQuestionEditor)
  expect(toQuestion(form).paragraphBegin?.paragraphBeginList).toEqual([
    { paragraphNo: 1, content: '1' },
    { paragraphNo: 2, content: '3' },
    { paragraphNo: 3, content: '4' },
  ])
  // Without stored openings there is one empty opening to fill in.
  expect(toForm(english, ownQuestionEditor).question.paragraphBegin).toEqual({
    paragraphBeginList: [{ paragraphNo: 1, content: '' }],
  })
})

it('opens a question without a kind as one of a textbook, or else without a title', () => {
  const untyped = { ...stored, questionType: undefined, questionTypeName: undefined }
  const official = { ...untyped, isOfficial: true }
  expect(toForm(official, homeworkEditor)).toMatchObject({ isUnitTab: true })
  // On the unit tab the kind stays unset; `toForm` doesn't turn it into an open question there.
  expect(toQuestion(toForm(official, homeworkEditor)).questionType).toBeUndefined()
  const open = { questionType: 'Open_Prompt' }
  expect(toForm(untyped, homeworkEditor)).toMatchObject({
    isUnitTab: false,
    question: { ...open, questionTypeName: '题目自拟' },
  })
  // This editor has no unit tab, so the same official question becomes an open one, with null as
  // its title.
  expect(toForm(official, ownQuestionEditor)).toMatchObject({
    isUnitTab: false,
    question: { ...open, questionTypeName: null },
  })
})

it('takes a chosen question whole, with a picture only where pupils write about it', () => {
  const picture = { cover: 'a.jpg', imgContent: '花', score: 20 }
  const pick = (questionType: EssayQuestion['questionType']) =>
    toPickedForm({ ...stored, ...picture, questionType }, homeworkEditor).question
  expect(pick('Picture_Talk')).toMatchObject({ cover: 'a.jpg', imgContent: '花', score: '20' })
  expect(pick('Open_Prompt')).toMatchObject({ cover: '', imgContent: '', score: '20' })
  // A short practice gets a score of 15, whatever the picked question had; here it had 20.
  expect(pick('Short_Practice')).toMatchObject({ cover: '', score: '15' })
})

it("begins a new question with the teacher's last grade and language", () => {
  const first = { grade: 'GRADE_3', subject: 'Chinese', correctRequest: '', score: '30' }
  // The standard is empty and yet not built in, so the teacher has to fill it in.
  expect(newPrompt(ownQuestionEditor)).toMatchObject({ question: first, isStandardBuiltIn: false })
  expect(newPrompt(homeworkEditor).question).toMatchObject({
    grade: 'GRADE_1',
    correctRequest: '默认',
    writingRequest: '默认',
  })
  storedValues.set('grade', 'GRADE_6')
  storedValues.set('subject', 'English')
  const last = { grade: 'GRADE_6', subject: 'English' }
  expect(newPrompt(ownQuestionEditor).question).toMatchObject(last)
  // A language passed in goes before the remembered one.
  expect(newPrompt(ownQuestionEditor, 'Chinese').question.subject).toBe('Chinese')
})
