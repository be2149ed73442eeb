import type { EssayLanguage, QuestionType } from '@/api/questions/questions'
import type { PromptEditor } from './promptEditors'
import { withOpening, type EditedQuestion, type PromptForm } from './promptForm'
import { promptKinds } from './promptKinds'

/** One for each kind of question, and one for the textbooks' questions. */
export type PromptTab = QuestionType | 'unit'

/** The kind changes, and with it the title; what else the teacher has written stays. */
export function withKind(
  form: PromptForm,
  questionType: QuestionType,
  { openTitle }: PromptEditor,
): PromptForm {
  const isPractice = questionType === 'Short_Practice'
  const question = isPractice ? { ...form.question, score: '15' } : withoutPractice(form.question)
  return {
    ...form,
    isUnitTab: false,
    question: {
      ...question,
      questionType,
      questionTypeName:
        questionType === 'Open_Prompt' ? openTitle : promptKinds[questionType].title,
      ...(questionType === 'Continue_Writing' && {
        paragraphBegin: withOpening(question.paragraphBegin),
      }),
    },
  }
}

/** An essay is longer than a short practice, and has a higher score. */
function withoutPractice(question: EditedQuestion): EditedQuestion {
  if (question.questionType !== 'Short_Practice') return question
  const score = question.score === '15' ? '30' : question.score
  return { ...question, score, wordNum: 300, wordNumMax: null }
}

/** The kinds depend on the language, so the question becomes one that both have. */
export function withSubject(
  form: PromptForm,
  subject: EssayLanguage,
  editor: PromptEditor,
): PromptForm {
  const open = withKind(form, 'Open_Prompt', editor)
  return { ...open, question: { ...open.question, subject } }
}

/** The question keeps its kind until one of a textbook is chosen. */
export const withUnitTab = (form: PromptForm): PromptForm => ({
  ...form,
  isUnitTab: true,
  question: withoutPractice(form.question),
})

/** A name that was copied from the title, when the question was saved, changes with it. */
export function withTitle(question: EditedQuestion, questionTypeName: string): EditedQuestion {
  const isCopied = question.name && question.name === question.questionTypeName
  return { ...question, questionTypeName, ...(isCopied && { name: questionTypeName }) }
}

/** What the app writes as a title, and as a score. */
const givenTitles = Object.values(promptKinds).flatMap(({ title, blank = '' }) => [title, blank])
const givenScores = ['15', '30']

/** What leaving the form would lose: texts, the picture, the score. A tap or two choose the rest again. */
export function workIn({ question }: PromptForm) {
  const { name, correctRequest, writingRequest, sampleEssay, cover, score } = question
  const title = question.questionTypeName ?? ''
  const openings = question.paragraphBegin?.paragraphBeginList ?? []
  return [
    ...[name, correctRequest, writingRequest, sampleEssay, cover],
    ...[question.opening, question.ending, question.headline, question.word],
    openings.map(({ content }) => content).join(''),
    !givenTitles.includes(title) && title,
    !givenScores.includes(score) && score,
  ]
}
