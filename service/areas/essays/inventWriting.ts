import type { EssayLanguage } from '@/api/questions/questions'
import { dictionaries } from '@service/school/dictionaries'
import { writings } from './sampleTexts'
import type { Standard } from './standard'
import type { Writing } from './writing'

/** These have a form of their own: nobody takes a story for a letter. */
const forms = ['Letter', 'Proposal', 'Speech']

/**
 * Something that a pupil of about this grade might have written to the question. Neighbours in a
 * batch get different essays as long as there are any.
 */
export function inventWriting(
  language: EssayLanguage,
  { question, grade }: Standard,
  position: number,
): Writing {
  const year = dictionaries.GradeEnum.findIndex(({ value }) => value === grade) + 1
  const distance = ({ grades: [from, to] }: Writing) => Math.max(from - year, year - to, 0)
  const formOf = (style = '') => (forms.includes(style) ? style : '')

  const all = Object.values(writings).filter((writing) => writing.language === language)
  const ofForm = all.filter(({ style }) => formOf(style) === formOf(question?.style))
  const candidates = ofForm.length ? ofForm : all
  const shortest = Math.min(...candidates.map(distance))
  const close = candidates.filter((writing) => distance(writing) <= shortest + 1)
  return close[position % close.length]
}
