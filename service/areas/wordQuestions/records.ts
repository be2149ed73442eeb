import type { QuestionZcType } from '@/api/words/zcType'
import type { SheetForm, WordQuestionForm, WordQuestionForms } from '@/api/words/wordQuestions'
import { localTime, minute } from '@service/core/clock'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Context } from '@service/core/service'
import { defineTable } from '@service/core/tables'
import { allHomework, maySeeHomework, type Homework } from '@service/school/homework/homework'
import { teachers, type TeacherContext } from '@service/school/teachers'

/** A word-exercise question that a teacher wrote. */
export interface WordQuestion {
  id: string
  teacherId: string
  form: WordQuestionForm
  type: QuestionZcType
  name: string
  createTime: string
  /** By the service's clock, in milliseconds. */
  savedAt: number
  /** As the app sent it, including fields that the service doesn't know. */
  record: object
}

export const wordQuestions = defineTable<WordQuestion>({ belongsTo: { teacherId: teachers } })

export const typeNames: Record<WordQuestion['type'], string> = {
  PyToWord: '看拼音写词语',
  WordToPy: '看词语写拼音',
  TextBlank: '课文填空',
  Dictation: '词语听写',
  TextWriting: '课文默写',
  EnDictation: '单词听写',
  EnTranslation: '中英互译',
  SceneBlank: 'AI情景式字词',
  TextSceneBlank: 'AI情景式默写',
}

/** Sheets have no name of their own: lists show their title. */
const nameOfSheet = (record: object) => text(fieldsOf<{ title: string }>(configOf(record)).title)
const configOf = (record: object) => fieldsOf<{ config: object }>(record).config
const nameOf = (record: object) => text(fieldsOf<{ name: string }>(record).name)

/** A type that the form allows; its first one when the record names none. */
const typeIn =
  (...types: QuestionZcType[]) =>
  (record: object) =>
    types.find((type) => type === fieldsOf<{ type: string }>(record).type) ?? types[0]

/** One word a line. */
const textOfWords = (record: object) =>
  listOf(fieldsOf<{ engWordList: unknown }>(record).engWordList)
    .map((entry) => text(fieldsOf<{ word: string }>(entry).word))
    .join('\n')

interface Form {
  typeOf(record: object): QuestionZcType
  nameOf(record: object): string
  /** Fields that the app receives, but never sends. */
  derived?(record: object): object
}

export const forms: Record<WordQuestionForm, Form> = {
  pyWord: {
    typeOf: (record) =>
      fieldsOf<{ type: number }>(configOf(record)).type === 1 ? 'WordToPy' : 'PyToWord',
    nameOf: nameOfSheet,
  },
  textBlank: { typeOf: typeIn('TextBlank', 'SceneBlank', 'TextSceneBlank'), nameOf: nameOfSheet },
  dictation: { typeOf: typeIn('Dictation', 'TextWriting'), nameOf },
  'english/dictation': {
    typeOf: typeIn('EnDictation'),
    nameOf,
    derived: (record) => ({ text: textOfWords(record) }),
  },
  'english/translation': { typeOf: typeIn('EnTranslation'), nameOf: nameOfSheet },
}

/** A question of the teacher's own. */
export function findWordQuestion(
  { state, teacher }: TeacherContext,
  id: string,
  form?: WordQuestionForm,
): WordQuestion {
  const question = wordQuestions(state).get(id)
  if (question?.teacherId !== teacher.id || (form && question.form !== form)) {
    throw new Refusal(1002, '题目不存在或已被删除')
  }
  return question
}

export const isAbout = (questionId: string) => (homework: Homework) =>
  fieldsOf<{ questionId: string }>(homework.details).questionId === questionId

/** A question of the teacher's own, or one that a class of hers was given. */
export function readableQuestion(call: TeacherContext, id: string): WordQuestion {
  const isGiven = allHomework(call.state).find(
    (homework) => isAbout(id)(homework) && maySeeHomework(call, homework),
  )
  return (isGiven && wordQuestions(call.state).get(id)) || findWordQuestion(call, id)
}

export function addWordQuestion<F extends WordQuestionForm>(
  context: Context & TeacherContext,
  form: F,
  record: WordQuestionForms[F],
): WordQuestion {
  return wordQuestions(context.state).add({
    form,
    teacherId: context.teacher.id,
    createTime: localTime(context.clock.now()),
    ...describe(context, form, record),
  })
}

export function updateWordQuestion(context: Context, question: WordQuestion, record: object) {
  Object.assign(question, describe(context, question.form, { ...question.record, ...record }))
}

const describe = ({ clock }: Context, form: WordQuestionForm, record: object) => ({
  record,
  savedAt: clock.now(),
  type: forms[form].typeOf(record),
  name: forms[form].nameOf(record),
})

/** Stores nothing but the positions: the rest of the record may be older than the last save. */
export function savePositions(question: WordQuestion, record: WordQuestionForms[SheetForm]) {
  const { location, userInfoLoc, pageNoLoc } = record
  Object.assign(question.record, { location, userInfoLoc, pageNoLoc })
}

/** Reading a dictation's words aloud takes half a minute after each save. */
export const isRecorded = ({ clock }: Context, { savedAt }: WordQuestion) =>
  clock.now() - savedAt >= minute / 2
