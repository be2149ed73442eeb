import type { TextbookPassage } from '@/api/words/textbooks'
import type { Lesson } from '@/api/words/wordQuestions'

/** Words of textbooks as a text to type in. */
export const joinWords = (lessons: Lesson[]) =>
  lessons.flatMap(({ wordList }) => wordList.map(({ word }) => word)).join(' ')

/** Passages of textbooks as a text to type in. */
export const joinPassages = (passages: TextbookPassage[]) =>
  passages.map(({ name, content }) => name + content).join(' ')
