import type { EssayLanguage } from '../../src/api/questions'
import { dictionaries } from '../api/dict'
import type { Standard } from './standard'
import type { Writing } from './writing'
import { writings } from './written'

/** These have a form of their own: nobody takes a story for a letter. */
const forms = ['Letter', 'Proposal', 'Speech']

/**
 * Something that a pupil of this grade might have written to the question. Neighbours in a batch get
 * different essays as long as there are any.
 */
export function inventWriting(
  language: EssayLanguage,
  { question, grade }: Standard,
  position: number,
): Writing {
  const year = dictionaries.GradeEnum.findIndex(({ value }) => value === grade) + 1
  const formOf = (style = '') => (forms.includes(style) ? style : '')
  const distance = ({ grades: [from, to], style }: Writing) => {
    const isOtherForm = formOf(style) !== formOf(question?.style)
    return Math.max(from - year, year - to, 0) + (isOtherForm ? 12 : 0)
  }
  const candidates = Object.values(writings).filter((writing) => writing.language === language)
  const shortest = Math.min(...candidates.map(distance))
  const closest = candidates.filter((writing) => distance(writing) === shortest)
  return closest[position % closest.length]
}
