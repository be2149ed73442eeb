import type { EssayLanguage, QuestionType } from '@/api/questions/questions'
import type { PromptEditor } from './promptEditors'
import { withOpening, type EditedQuestion, type PromptForm } from './promptForm'
import { promptKinds } from './promptKinds'

/** One for each kind of question, and one for the textbooks' questions. */
export type PromptTab = QuestionType | 'unit'

/** What a question has of its own in each tab. */
type KindFields = Pick<
  EditedQuestion,
  'questionType' | 'questionTypeName' | 'score' | 'wordNum' | 'wordNumMax'
>

/** The tabs that the teacher has left, the one in which the question was opened first. */
export type LeftTabs = Partial<Record<PromptTab, KindFields>>

/** The kind changes; what the teacher has written stays. Each tab is found again as it was left. */
export function withKind(
  form: PromptForm,
  questionType: QuestionType,
  { openTitle }: PromptEditor,
): PromptForm {
  const { question } = form
  if (question.questionType === questionType) return { ...form, isUnitTab: false }
  const leftTabs = leaveTab(form)
  const title = questionType === 'Open_Prompt' ? openTitle : promptKinds[questionType].title
  return {
    ...form,
    isUnitTab: false,
    leftTabs,
    question: {
      ...question,
      ...(leftTabs[questionType] ?? {
        questionType,
        questionTypeName: title,
        ...sizeOf(questionType, question, leftTabs),
      }),
      ...(questionType === 'Continue_Writing' && {
        paragraphBegin: withOpening(question.paragraphBegin),
      }),
    },
  }
}

/** Only a textbook's question can be without one of the kinds. */
const tabOf = ({ questionType }: KindFields): PromptTab =>
  questionType && questionType in promptKinds ? questionType : 'unit'

function leaveTab({ question, leftTabs }: PromptForm): LeftTabs {
  const { questionType, questionTypeName, score, wordNum, wordNumMax } = question
  const left = { questionType, questionTypeName, score, wordNum, wordNumMax }
  return { ...leftTabs, [tabOf(question)]: left }
}

/** A short practice is shorter and has a lower score than an essay. */
function sizeOf(
  questionType: QuestionType,
  { questionType: before, score, wordNum, wordNumMax }: KindFields,
  leftTabs: LeftTabs,
) {
  if (questionType === 'Short_Practice') return { score: '15', wordNum, wordNumMax }
  if (before !== 'Short_Practice') return { score, wordNum, wordNumMax }
  const [, essay] = Object.entries(leftTabs).findLast(([tab]) => tab !== 'Short_Practice') ?? []
  if (essay) return { score: essay.score, wordNum: essay.wordNum, wordNumMax: essay.wordNumMax }
  return { score: score === '15' ? '30' : score, wordNum: 300, wordNumMax: null }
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

/** The question keeps its kind until one of a textbook is chosen, unless it was one. */
export function withUnitTab(form: PromptForm): PromptForm {
  const ofTextbook = form.leftTabs?.unit
  if (!ofTextbook) return { ...form, isUnitTab: true }
  const question = { ...form.question, ...ofTextbook }
  return { ...form, isUnitTab: true, leftTabs: leaveTab(form), question }
}

/** A name that was copied from the title, when the question was saved, changes with it. */
export function withTitle(question: EditedQuestion, questionTypeName: string): EditedQuestion {
  const isCopied = question.name && question.name === question.questionTypeName
  return { ...question, questionTypeName, ...(isCopied && { name: questionTypeName }) }
}

/** What the app writes as a title. */
const givenTitles = Object.values(promptKinds).flatMap(({ title, blank = '' }) => [title, blank])

/** What leaving the form would lose: texts, the picture, the score. A tap or two choose the rest again. */
export function workIn(form: PromptForm) {
  const { name, correctRequest, writingRequest, sampleEssay, cover, ...question } = form.question
  const tabs = Object.values(leaveTab(form))
  const titles = tabs.map(({ questionTypeName }) => questionTypeName ?? '')
  const openings = question.paragraphBegin?.paragraphBeginList ?? []
  return [
    ...[name, correctRequest, writingRequest, sampleEssay, cover, tabs[0].score],
    ...[question.opening, question.ending, question.headline, question.word],
    openings.map(({ content }) => content).join(''),
    titles.filter((title) => !givenTitles.includes(title)),
  ]
}
