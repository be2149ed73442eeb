import type { EssayQuestion, QuestionForm } from '@/api/questions/questions'
import { buildWordNumFields, toPositiveInt } from '@/utils/text/wordRange'
import type { PromptEditor } from './promptEditors'
import { promptKinds } from './promptKinds'

type TypedField = 'name' | 'correctRequest' | 'writingRequest' | 'sampleEssay' | 'score'

/** A question while it is edited. What is empty is '', whether it came as null, '' or not at all. */
export type EditedQuestion = Omit<EssayQuestion, TypedField> & Record<TypedField, string>

export interface PromptForm {
  question: EditedQuestion
  /** The service's standard for the grade applies, and the teacher's text may only add to it. */
  isStandardBuiltIn: boolean
  /** The service's writing task applies, and the teacher's text may only add to it. */
  isTaskBuiltIn: boolean
  /** The textbooks' questions are chosen as the kind, but perhaps none of them yet. */
  isUnitTab: boolean
  /** The picture that the service is still describing. A restored draft asks again. */
  unreadCover?: string
}

type Openings = NonNullable<EssayQuestion['paragraphBegin']>

/** The only place where null, absent and empty fields of a stored question are told apart. */
export function toForm(stored: EssayQuestion, { hasUnits, openTitle }: PromptEditor): PromptForm {
  const hasKind = Boolean(stored.questionType && stored.questionType in promptKinds)
  // English textbooks have no units.
  const isOfUnit = stored.isOfficial === true && stored.subject !== 'English'
  const isUnitTab = !hasKind && hasUnits && isOfUnit
  const question: EditedQuestion = {
    ...stored,
    name: stored.name ?? '',
    correctRequest: stored.correctRequest ?? '',
    writingRequest: stored.writingRequest ?? '',
    sampleEssay: stored.sampleEssay ?? '',
    score: String(stored.score ?? ''),
    wordNum: toPositiveInt(stored.wordNum),
    wordNumMax: toPositiveInt(stored.wordNumMax),
  }
  if (!hasKind && !isUnitTab) {
    Object.assign(question, { questionType: 'Open_Prompt', questionTypeName: openTitle })
  }
  if (question.questionType === 'Continue_Writing') {
    question.paragraphBegin = withOpening(stored.paragraphBegin)
  }
  return {
    question,
    isStandardBuiltIn: !stored.correctRequest,
    isTaskBuiltIn: !stored.writingRequest,
    isUnitTab,
  }
}

/**
 * The question to save. An empty text is null where the service's own applies. `storedMax` is the
 * upper limit that the service has: removing it needs a flag.
 */
export function toQuestion(
  { question, isStandardBuiltIn, isTaskBuiltIn }: PromptForm,
  storedMax: number | null = null,
): QuestionForm {
  const { questionType, paragraphBegin } = question
  return {
    ...question,
    ...(questionType !== 'Picture_Talk' && noPicture),
    ...(questionType === 'Continue_Writing' && { paragraphBegin: renumbered(paragraphBegin) }),
    ...buildWordNumFields(question.wordNum, question.wordNumMax, storedMax),
    name: question.name.trim() || question.questionTypeName || '',
    score: toPositiveInt(question.score),
    correctRequest: question.correctRequest || (isStandardBuiltIn ? null : ''),
    writingRequest: question.writingRequest || (isTaskBuiltIn ? null : ''),
  }
}

const noPicture = { cover: '', imgContent: '' }

/** A question that the teacher has chosen from a list. */
export function toPickedForm(picked: EssayQuestion, editor: PromptEditor): PromptForm {
  const form = toForm(picked, editor)
  const { questionType } = form.question
  if (questionType === 'Short_Practice') {
    Object.assign(form.question, { questionTypeName: '小练笔', score: '15' })
  }
  if (questionType !== 'Picture_Talk') Object.assign(form.question, noPicture)
  return form
}

/** Pupils continue at least one opening. */
export const withOpening = (openings?: Openings | null): Openings =>
  openings?.paragraphBeginList?.length
    ? openings
    : { paragraphBeginList: [{ paragraphNo: 1, content: '' }] }

const renumbered = (openings?: Openings | null): Openings => ({
  paragraphBeginList: (openings?.paragraphBeginList ?? []).map(({ content }, index) => ({
    paragraphNo: index + 1,
    content,
  })),
})
