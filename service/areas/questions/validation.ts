import type { EssayLanguage, EssayQuestion, QuestionForm } from '@/api/questions/questions'
import type { Fields } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { labelOf } from '@service/school/dictionaries'

/** Checks a question that the app sent. `stored` is the question that it changes. */
export function readQuestion(body: Fields<QuestionForm>, stored?: EssayQuestion): EssayQuestion {
  if (!text(body.name).trim()) throw new Refusal(400, '请输入作文名称')
  if (!labelOf('GradeEnum', text(body.grade))) throw new Refusal(400, '请选择写作年级')
  return readCopiedQuestion(body, stored)
}

/** The same for a homework's own copy, which may have neither a name nor a grade. */
export function readCopiedQuestion(
  body: Fields<QuestionForm>,
  stored?: EssayQuestion | null,
): EssayQuestion {
  const { clearWordNumMax, ...fields } = body
  return {
    ...(fields as EssayQuestion),
    name: text(body.name).trim(),
    subject: checkLanguage(body.subject),
    score: checkFullScore(body.score),
    // A missing upper limit keeps the stored one; only `clearWordNumMax` removes it.
    wordNumMax: Number(body.wordNumMax) || (clearWordNumMax ? null : (stored?.wordNumMax ?? null)),
  }
}

export function checkLanguage(value: unknown): EssayLanguage {
  if (value !== 'Chinese' && value !== 'English') throw new Refusal(400, '请选择作文语言')
  return value
}

export function checkFullScore(value: unknown): number | null {
  if (text(value) === '') return null
  const score = Number(value)
  if (Number.isInteger(score) && score >= 5 && score <= 150) return score
  throw new Refusal(400, '分数应为5~150之间的整数')
}
