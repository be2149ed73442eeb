import { apiClient } from '@/api/apiClient'
import type { BlankMark, Lesson } from '@/api/words/wordQuestions'
import { listOf } from './listOf'

/** A Chinese textbook. */
export interface Textbook {
  schoolSystem: '六三制'
  /** As the teacher reads it: "三年级". */
  grade: string
  volume: string
}

/** A text of a textbook, with the number of words in each of its word tables. */
export interface TextbookLesson {
  id: string
  textName: string
  knowWordCount: number
  newWordCount: number
  ciyuCount: number
  readAndWriteCount: number
}

export interface TextbookUnit {
  unit: string
  textList: TextbookLesson[]
}

export interface TextbookPassage {
  id: string
  name: string
  /** The number of the lesson. */
  lesson?: string | null
  content: string
  textMark?: BlankMark[] | null
  wordList?: string[] | null
}

export interface WordDraw {
  textIds: string[]
  /** 1: 识字表. 2: 写字表. 3: 词语表. 4: 读读写写. */
  wordTypes: number[]
  /** 0: all words. 1: `selectNum` words at random. */
  selectType: 0 | 1
  selectNum: number
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/textbook/volumeListByGrade': {
      again: 'reads'
      body: Pick<Textbook, 'schoolSystem' | 'grade'>
      reply: Array<{ volume: string }> | null
    }
    'POST /user/zc/textbook/unitList': {
      again: 'reads'
      body: Textbook
      reply: TextbookUnit[] | null
    }
    'POST /user/zc/textbook/textList': {
      again: 'reads'
      body: Textbook
      reply: TextbookPassage[] | null
    }
    'POST /user/zc/textbook/textWords': { again: 'reads'; body: WordDraw; reply: Lesson[] | null }
  }
}

export const getVolumes = async ({ schoolSystem, grade }: Omit<Textbook, 'volume'>) =>
  listOf(await apiClient.post('/user/zc/textbook/volumeListByGrade', { schoolSystem, grade })).map(
    ({ volume }) => volume,
  )

export const getTextbookUnits = async (textbook: Textbook) =>
  listOf(await apiClient.post('/user/zc/textbook/unitList', textbook))

export const getTextbookPassages = async (textbook: Textbook) =>
  listOf(await apiClient.post('/user/zc/textbook/textList', textbook))

/** The words of the chosen texts, text by text. */
export const drawWords = async (draw: WordDraw): Promise<Lesson[]> =>
  listOf(await apiClient.post('/user/zc/textbook/textWords', draw)).map((lesson) => ({
    ...lesson,
    wordList: listOf(lesson.wordList),
  }))
