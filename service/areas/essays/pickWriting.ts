import type { EssayLanguage } from '@/api/questions/questions'
import { dictionaries } from '@service/school/dictionaries'
import { writings } from './sampleTexts'
import type { Standard } from './standard'
import type { Writing } from './writing'

/** Styles with a fixed structure, which need a sample text of the same style. */
const forms = ['Letter', 'Proposal', 'Speech']

/**
 * Picks a sample text that fits the grade and the question's style. Neighbours in a batch get
 * different texts where there are enough.
 */
export function pickWriting(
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
