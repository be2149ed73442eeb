/*
 * Holds the tables that decide which function tiles are offered and in which order. Each table
 * maps a subject to function keys, and `listFor` falls back to `other`, so a new table needs an
 * `other` list.
 */
import type { FunctionKey } from './functions'

/** By the teacher's subject; "other" is for subjects without a list of their own. */
type Lists = Record<string, FunctionKey[]>

/**
 * For example, `homeFunctions` has no list but `other`, so Chinese and English get the same tiles
 * from it.
 */
export const listFor = (lists: Lists, subject: string) => lists[subject] ?? lists.other

export const topTools: Lists = {
  Chinese: ['essay', 'smartWork', 'words', 'answerSheet'],
  English: ['englishEssay', 'smartWork', 'englishWords', 'answerSheet'],
  Kindergarten: ['commonHomework', 'checkin', 'comments', 'agents'],
  other: ['smartWork', 'answerSheet', 'scanHomework', 'commonHomework'],
}

/** The app shows the first five that are for the teacher. */
export const homeFunctions: Lists = {
  other: [
    ...(['ownChild', 'agents', 'questions', 'wrongBook', 'export', 'guide'] as const),
    ...(['timer', 'publishedSheets'] as const),
  ],
}

export const largeEntries: Lists = {
  English: ['englishEssay', 'smartWork'],
  other: ['essay', 'smartWork'],
}

/**
 * The common end of the grading lists: a key added here appears for all subjects. Without `as
 * const` the keys would widen to `string` and no longer fit `Lists`.
 */
const forClasses = ['smartHomework', 'commonHomework', 'checkin', 'scanHomework'] as const

/**
 * The keys in `largeEntries` for the same subject are left out, because both lists end up in one
 * block: Chinese has `englishEssay` here and `essay` there, and English the reverse.
 */
export const gradingEntries: Lists = {
  Chinese: [
    ...(['words', 'answerSheet', 'essayHomework', 'wordHomework', 'pinyinHomework'] as const),
    ...(['recitationHomework', 'englishEssay'] as const),
    ...forClasses,
  ],
  English: [
    ...([
      'englishWords',
      'answerSheet',
      'englishHomework',
      'englishWordHomework',
      'translationHomework',
      'essay',
    ] as const),
    ...forClasses,
  ],
  other: ['answerSheet', ...forClasses],
}

export const quizEntries: Lists = {
  Chinese: ['pinyin', 'dictation', 'textBlank', 'sheets'],
  English: ['englishDictation', 'sheets'],
  other: ['sheets'],
}

export const classTools: Lists = {
  other: ['comments', 'timer', 'seats', 'familyApp'],
}

export const classFunctions: Lists = {
  other: ['comments', 'publishedSheets', 'timer', 'seats', 'ownChild'],
}
