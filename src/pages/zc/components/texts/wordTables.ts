import type { TextbookLesson, TextbookUnit } from '@/api/words/textbooks'
import { middleSchoolGrades } from './textbook'

/** The tables in which a textbook lists the words of its texts. */
export interface WordTable {
  /** Names the table in requests. */
  type: number
  label: string
  count: Exclude<keyof TextbookLesson, 'id' | 'textName'>
}

const primarySchool: WordTable[] = [
  { type: 1, label: '识字表', count: 'knowWordCount' },
  { type: 2, label: '写字表', count: 'newWordCount' },
  { type: 3, label: '词语表', count: 'ciyuCount' },
]
const middleSchool: WordTable[] = [{ type: 4, label: '读读写写', count: 'readAndWriteCount' }]

export const wordTablesOf = (grade: string) =>
  middleSchoolGrades.includes(grade) ? middleSchool : primarySchool

/** How many words of a table the chosen texts have. */
export const countWords = (units: TextbookUnit[], textIds: string[], { count }: WordTable) =>
  units
    .flatMap(({ textList }) => textList)
    .filter(({ id }) => textIds.includes(id))
    .reduce((sum, text) => sum + (text[count] || 0), 0)

/** Chooses the texts of a unit that are missing, or none of them if all were chosen. */
export function toggleUnit(textIds: string[], { textList }: TextbookUnit): string[] {
  const ids = textList.map(({ id }) => id)
  const missing = ids.filter((id) => !textIds.includes(id))
  return missing.length ? [...textIds, ...missing] : textIds.filter((id) => !ids.includes(id))
}
