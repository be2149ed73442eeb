/*
 * Finds the first reason why a form cannot be saved and returns its message, or '' if there is
 * none. Each exported function lists its checks in the order in which the teacher should hear of
 * them, and `firstOf` picks the first that failed. The small helpers below yield a message or a
 * falsy value and are shared by both, while the order and some wordings differ.
 */
import { validateWordRange } from '@/utils/text/wordRange'
import { homeworkEditor, ownQuestionEditor, type PromptEditor } from './promptEditors'
import type { EditedQuestion, PromptForm } from './promptForm'
import { promptKinds } from './promptKinds'

/** Why a homework cannot be saved yet; empty when it can. */
export function problemOfHomework(name: string, form: PromptForm): string {
  const { question } = form
  if (question.questionType === 'Short_Practice') {
    // A short practice in a homework may go without a word count, which `problemOfQuestion`
    // demands.
    return firstOf(
      !name.trim() && '请输入作文名称',
      !question.writingRequest.trim() && '请输入小练笔内容',
      ...scoreProblems(question),
      lacksStandard(form) && '请输入小练笔批改标准',
    )
  }
  // Taken apart by position to put the digits before the range: 4.5 is reported as not being
  // digits only. The names must follow the order in `scoreProblems`.
  const [noScore, scoreRange, scoreDigits] = scoreProblems(question)
  return firstOf(
    lacksPicture(question),
    !name.trim() && '请输入作业名称',
    form.isUnitTab ? !question.name && '请填写作文题目' : lacksTitle(question, homeworkEditor),
    noScore,
    scoreDigits,
    scoreRange,
    validateWordRange(question.wordNum, question.wordNumMax),
    lacksStandard(form) && '请填写批改标准',
    lacksTask(form),
    lacksOpening(form),
  )
}

/** Why one of the teacher's own questions cannot be saved yet; empty when it can. */
export function problemOfQuestion(form: PromptForm): string {
  const { question } = form
  const wordRange = validateWordRange(question.wordNum, question.wordNumMax)
  if (question.questionType === 'Short_Practice') {
    return firstOf(
      !question.name.trim() && '请输入作文名称',
      !question.writingRequest.trim() && '请输入小练笔内容',
      !question.wordNum && '请输入小练笔字数要求',
      wordRange,
      ...scoreProblems(question),
      lacksStandard(form) && '请输入小练笔批改标准',
    )
  }
  // The order decides what is shown: with neither picture nor title, the picture is asked for
  // first.
  return firstOf(
    lacksPicture(question),
    lacksTitle(question, ownQuestionEditor),
    // A title also serves as the name.
    !question.name.trim() && !isTitled(question, ownQuestionEditor) && '请输入作文名称',
    ...scoreProblems(question),
    !question.wordNum && '请填写作文字数',
    wordRange,
    lacksStandard(form) && '请填写批改标准',
    lacksTask(form),
    lacksOpening(form),
  )
}

type Problem = string | false | undefined

/**
 * Skips false, undefined and '' alike, and gives '' when nothing is left.
 */
const firstOf = (...problems: Problem[]) => problems.find(Boolean) || ''

/**
 * Gives three entries in a fixed order, false where a rule is kept. An empty score counts as 0 and
 * so breaks the range too, but the first entry wins. Letters give NaN, which passes both
 * comparisons and is caught by the last rule.
 */
const scoreProblems = ({ score }: EditedQuestion): Problem[] => [
  (!score.trim() || Number(score) === 0) && '请填写作文分数',
  (Number(score) < 5 || Number(score) > 150) && '作文分数不能设置小于5分，大于150分',
  /\D/.test(score) && '分数只能包含数字',
]

const isTitled = ({ questionType }: EditedQuestion, { titled }: PromptEditor) =>
  Boolean(questionType && titled.includes(questionType))

/**
 * `isTitled` is false without a kind, so the kind is set by the time its message is looked up.
 */
const lacksTitle = (question: EditedQuestion, editor: PromptEditor): Problem =>
  isTitled(question, editor) &&
  !question.questionTypeName?.trim() &&
  promptKinds[question.questionType!].titleField?.missing

const lacksPicture = ({ questionType, cover }: EditedQuestion): Problem =>
  questionType === 'Picture_Talk' && !cover && '请上传图片'

/**
 * An empty standard is fine only where the service's own applies; spaces count as empty.
 */
const lacksStandard = ({ question, isStandardBuiltIn }: PromptForm) =>
  !isStandardBuiltIn && !question.correctRequest.trim()

const lacksTask = ({ question, isTaskBuiltIn }: PromptForm): Problem =>
  !isTaskBuiltIn && !question.writingRequest.trim() && '请填写作文题目'

/**
 * One opening with more than spaces is enough. A question without any list of openings lacks one
 * too.
 */
const lacksOpening = ({ question }: PromptForm): Problem =>
  question.questionType === 'Continue_Writing' &&
  !question.paragraphBegin?.paragraphBeginList.some(({ content }) => content.trim()) &&
  '续写内容至少需要填写1条'
