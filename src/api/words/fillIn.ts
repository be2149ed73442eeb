import { listOf } from './listOf'
import type { BlankMark, EnWordItem, Lesson, Passage, PinyinWord } from './wordQuestions'

/** The service may leave out what is empty, also within a list, or send null in its place. */
type Gaps<T> = Partial<T> | null

export interface StoredQuestion {
  config?: { title?: string | null } | null
  content?: Array<Gaps<Lesson & Passage>> | null
  engWordList?: Array<Gaps<EnWordItem>> | null
}

/** Gives a stored question what pages need of its title, lessons, words and blanks. */
export function fillIn(question: StoredQuestion, hasLessons: boolean) {
  if (question.config) question.config.title ??= ''
  if (question.engWordList) question.engWordList = whole(question.engWordList, noEnglishWord)
  if (!question.content) return
  if (hasLessons) {
    const lessons = whole<Lesson>(question.content, () => ({ textName: '', wordList: [] }))
    for (const lesson of lessons) lesson.wordList = whole(lesson.wordList, noWord)
    for (const word of lessons.flatMap(({ wordList }) => wordList)) fillInWord(word)
    question.content = lessons
  } else {
    const passages = whole<Passage>(question.content, noPassage)
    for (const passage of passages) {
      passage.titleMark = marksOf(passage.titleMark)
      passage.textMark = marksOf(passage.textMark)
    }
    question.content = passages
  }
}

function fillInWord(word: PinyinWord) {
  const shown = (char: string) => ({ char, isShow: false })
  if (!word.charList.length) word.charList = [...word.word].map(shown)
  if (!word.pinyinList.length) word.pinyinList = word.pinyin.split(' ').map(shown)
  word.charList = whole(word.charList, () => shown(''))
  word.pinyinList = whole(word.pinyinList, () => shown(''))
}

const noWord = (): PinyinWord => ({ word: '', pinyin: '', charList: [], pinyinList: [] })
const noEnglishWord = () => ({ word: '', wordClass: '', phonetic: '', chinese: '' })
const noPassage = (): Passage => ({ title: '', text: '', titleMark: [], textMark: [] })

/** Nobody can tell where a mark without a beginning is. */
const marksOf = (marks: BlankMark[]) =>
  listOf(marks).filter((mark) => typeof mark?.start === 'number')

function whole<T extends object>(list: Array<Gaps<T>>, createEmpty: () => T): T[] {
  const entries = listOf(list).filter((entry) => entry !== null)
  for (const entry of entries) {
    const empty = createEmpty()
    for (const name of Object.keys(empty) as Array<keyof T>) entry[name] ??= empty[name]
  }
  return entries as T[]
}
