import type { WordVerdict } from '@/api/words/wordResults'
import type { WordQuestion } from '@service/areas/wordQuestions/records'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { isGraded, type Work } from '@service/school/works/works'

/** One word of a pupil's sheet. Everything that is said about a sheet is computed from these. */
export interface AskedWord {
  /** The correct answer. */
  word: string
  /** Missing until the sheet is graded. */
  verdict?: WordVerdict
}

export type AskedSheet = Work & { words: AskedWord[] }

/** The words that a question asks for, in its order. */
export function wordsOf({ form, record }: WordQuestion): string[] {
  switch (form) {
    case 'pyWord':
      return entries(record, 'content').flatMap((lesson) => namesIn(lesson, 'wordList'))
    case 'textBlank':
      return entries(record, 'content').flatMap((passage) =>
        ['titleMark', 'textMark'].flatMap((marks) => namesIn(passage, marks, 'text')),
      )
    case 'dictation': {
      const { text: words, type } = fieldsOf<{ text: string; type: string }>(record)
      // A passage is written line by line.
      const separator = type === 'TextWriting' ? /[\n，。！？；]+/ : /\s+/
      return text(words).split(separator).filter(Boolean)
    }
    case 'english/dictation':
    case 'english/translation':
      return namesIn(record, 'engWordList')
  }
}

const entries = (record: unknown, list: string) =>
  listOf(fieldsOf<Record<string, unknown>>(record)[list])

const namesIn = (record: unknown, list: string, name = 'word') =>
  entries(record, list)
    .map((entry) => text(fieldsOf<Record<string, unknown>>(entry)[name]))
    .filter(Boolean)

/** Without a question, the sheets have words of the service's own. */
export const wordsAsked = (questionType: string, question?: WordQuestion) =>
  question ? wordsOf(question) : sampleWords(questionType)

const sampleWords = (questionType: string) =>
  questionType.startsWith('En')
    ? ['breakfast', 'weather', 'umbrella', 'kitchen', 'together', 'tomorrow']
    : ['凌晨', '愿意', '笼罩', '鼎沸', '余波', '缝隙', '照耀', '柔和']

export const asked = (words: string[]): AskedWord[] => words.map((word) => ({ word }))

/** This service can't read handwriting: a fixed rule decides what each pupil got wrong. */
export function giveVerdicts({ words }: Pick<AskedSheet, 'words'>, position: number) {
  words.forEach((entry, index) => {
    const draw = (position * 5 + index * 3) % 11
    entry.verdict = draw === 4 ? 2 : draw === 9 && position % 3 === 1 ? 0 : 1
  })
}

export interface SheetResult {
  correctNum: number
  /** Also what was not answered. */
  wrongNum: number
  /** From 0 to 1. */
  correctRate: number
  /** Out of 100. */
  score: number
}

export function resultOf({ words }: AskedSheet): SheetResult {
  const correctNum = words.filter(({ verdict }) => verdict === 1).length
  const correctRate = words.length ? correctNum / words.length : 0
  return {
    correctNum,
    wrongNum: words.length - correctNum,
    correctRate,
    score: Math.round(correctRate * 100),
  }
}

export const scoreOf = (sheet: AskedSheet) => (isGraded(sheet) ? resultOf(sheet).score : null)

const levels = [
  { level: '优秀', from: 90 },
  { level: '良好', from: 80 },
  { level: '及格', from: 60 },
  { level: '不及格', from: 0 },
]
export const levelNames = levels.map(({ level }) => level)

export const levelOf = (score: number) => levels.find(({ from }) => score >= from)!.level

/** For each word that somebody got wrong: the sheets on which it is wrong, the most first. */
export function wrongWords<Sheet extends AskedSheet>(sheets: Sheet[]) {
  const graded = sheets.filter(isGraded)
  const words = [...new Set(graded.flatMap(({ words: all }) => all.map(({ word }) => word)))]
  return words
    .map((word) => {
      const of = graded.filter(({ words: all }) => all.some((entry) => entry.word === word))
      const wrong = of.filter(({ words: all }) =>
        all.some((entry) => entry.word === word && entry.verdict !== 1),
      )
      return { word, sheets: wrong, rate: wrong.length / of.length }
    })
    .filter(({ sheets: wrong }) => wrong.length)
    .sort((a, b) => b.rate - a.rate)
}
