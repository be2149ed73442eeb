/*
 * Checks the first message that each of the two editors gives for the same form. `formOf` builds a
 * form without problems for a kind, and each row spoils one or more of its fields, so a message
 * can be traced to the change. The table expects an empty string where the question may be saved.
 */
import { expect, it } from 'vitest'
import { newPrompt } from './newPrompt'
import { homeworkEditor, ownQuestionEditor } from './promptEditors'
import type { EditedQuestion, PromptForm } from './promptForm'
import { problemOfHomework, problemOfQuestion } from './promptProblems'
import { withKind, withUnitTab } from './promptTabs'

type Changes = Partial<EditedQuestion> & Partial<Omit<PromptForm, 'question'>>

const kind = (questionType: EditedQuestion['questionType'], changes: Changes = {}): Changes => ({
  questionType,
  ...changes,
})
const filled = { name: '春天', correctRequest: '通顺', writingRequest: '写一写' }

/**
 * Builds the form in layers, the later ones winning: a new question, its kind, the `filled` texts,
 * then the row's changes. The title isn't in `filled`, so a row for a titled kind without
 * `questionTypeName` shows what the kind itself starts with.
 */
function formOf(
  editor: typeof homeworkEditor,
  { isUnitTab, isTaskBuiltIn, isStandardBuiltIn, ...changes }: Changes,
) {
  const { questionType = 'Open_Prompt', ...fields } = changes
  const form = withKind(newPrompt(editor), questionType, editor)
  const question = { ...form.question, ...filled, ...fields }
  // A text counts as the teacher's own unless the row says otherwise, so emptying it is a problem.
  const chosen = { ...form, question, isTaskBuiltIn: isTaskBuiltIn ?? false }
  const edited = { ...chosen, isStandardBuiltIn: isStandardBuiltIn ?? false }
  return isUnitTab ? withUnitTab(edited) : edited
}

const scoreMissing = '请填写作文分数'
const scoreRange = '作文分数不能设置小于5分，大于150分'
/**
 * 30.5 is within the range and breaks only this rule. 4.5 breaks both, and there the order
 * differs: a homework names the digits first, an own question the range.
 */
const scoreDigits = '分数只能包含数字'
const picture = { cover: 'a.jpg' }
/**
 * A single space, which must count as empty.
 */
const noOpening = { paragraphBegin: { paragraphBeginList: [{ paragraphNo: 1, content: ' ' }] } }

/** What the editor of a homework says, and that of the teacher's own questions. */
it.each<[Changes, string, string]>([
  [{}, '', ''],
  [{ score: '' }, scoreMissing, scoreMissing],
  [{ score: '0' }, scoreMissing, scoreMissing],
  [{ score: '4' }, scoreRange, scoreRange],
  [{ score: '5' }, '', ''],
  [{ score: '150' }, '', ''],
  [{ score: '151' }, scoreRange, scoreRange],
  [{ score: '30.5' }, scoreDigits, scoreDigits],
  [{ score: '4.5' }, scoreDigits, scoreRange],
  [{ name: '' }, '', '请输入作文名称'],
  [{ wordNum: null }, '', '请填写作文字数'],
  [{ wordNum: 500, wordNumMax: 300 }, '最多字数不能小于最少字数', '最多字数不能小于最少字数'],
  [{ correctRequest: '' }, '请填写批改标准', '请填写批改标准'],
  [{ correctRequest: '', isStandardBuiltIn: true }, '', ''],
  [{ writingRequest: '' }, '请填写作文题目', '请填写作文题目'],
  [{ writingRequest: '', isTaskBuiltIn: true }, '', ''],

  [kind('Full_Prompt'), '请输入命题作文题目', '请输入命题作文题目'],
  [kind('Semi_Prompt'), '请输入半命题作文题目', '请输入半命题作文题目'],
  [kind('Full_Prompt', { questionTypeName: '春天', name: '' }), '', ''],

  [kind('Picture_Talk'), '请上传图片', '请上传图片'],
  [kind('Picture_Talk', picture), '', ''],
  [kind('Picture_Talk', { ...picture, questionTypeName: '' }), '', '请输入看图写话作文题目'],

  [kind('Continue_Writing', noOpening), '续写内容至少需要填写1条', '续写内容至少需要填写1条'],

  [kind('Short_Practice'), '', ''],
  [kind('Short_Practice', { writingRequest: ' ' }), '请输入小练笔内容', '请输入小练笔内容'],
  [kind('Short_Practice', { wordNum: null }), '', '请输入小练笔字数要求'],
  [kind('Short_Practice', { score: '4.5' }), scoreRange, scoreRange],
  [kind('Short_Practice', { correctRequest: '' }), '请输入小练笔批改标准', '请输入小练笔批改标准'],
])('%o: "%s" in a homework, "%s" among own questions', (changes, homework, own) => {
  // The homework has a name in all rows, so that its absence can't hide the message under test.
  expect(problemOfHomework('周末作文', formOf(homeworkEditor, changes))).toBe(homework)
  expect(problemOfQuestion(formOf(ownQuestionEditor, changes))).toBe(own)
})

it('asks for the name of the homework, and for the question of a textbook', () => {
  expect(problemOfHomework(' ', formOf(homeworkEditor, {}))).toBe('请输入作业名称')
  // A short practice has its own wording for a missing name.
  expect(problemOfHomework('', formOf(homeworkEditor, kind('Short_Practice')))).toBe(
    '请输入作文名称',
  )
  const unit = { isUnitTab: true }
  expect(problemOfHomework('作业', formOf(homeworkEditor, unit))).toBe('')
  // On the unit tab the question's name is what shows that one was chosen, so it is asked for
  // instead of a title.
  expect(problemOfHomework('作业', formOf(homeworkEditor, { ...unit, name: '' }))).toBe(
    '请填写作文题目',
  )
})
