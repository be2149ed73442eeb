import { apiClient } from '@/api/apiClient'
import type { PageRequest, PageResult } from '@/api/paging'
import { appEvents } from '@/platform/appEvents'
import { fillInParts } from './fillIn'
import type { QuestionZcType } from './zcType'

/** A word-exercise question as lists show it. */
export interface ZcQuestionItem {
  id: string
  name: string
  type: QuestionZcType
  /** The service's text for the type. */
  typeStr: string
  /** Anything but "Chinese" is English. */
  subject: string
  createTime: string
  userId: string
}

export interface QuestionSearch extends PageRequest {
  name: string
  /** Null: every type. */
  types: QuestionZcType[] | null
}

/**
 * Where the service found the fields of a printed sheet. The app sends them back as they came, like
 * every field of a question that it doesn't know.
 */
export interface SheetPositions {
  location: { height: number; width: number }
  userInfoLoc: { nameLoc?: unknown; studentNoLoc?: unknown; scoreLoc?: unknown }
  pageNoLoc: unknown
}

/** The fields for the pupil at the top of a sheet. */
export interface PupilFields {
  showName: boolean
  showStudentNo: boolean
  showScore: boolean
}

/** One character or its syllable. If it is shown on the sheet, the pupil doesn't write it. */
export interface SheetCharacter {
  char: string
  isShow: boolean
}

export interface PinyinWord {
  word: string
  /** Syllables with tone marks, separated by single spaces. */
  pinyin: string
  charList: SheetCharacter[]
  /** The syllables, in the order of the characters. */
  pinyinList: SheetCharacter[]
}

export interface Lesson {
  textName: string
  wordList: PinyinWord[]
}

export type SheetColor = 'green' | 'red' | 'black'

/** Pinyin is given and characters are written, or the other way round. */
export interface PyWordQuestion extends SheetPositions {
  content: Lesson[]
  config: PupilFields & {
    title: string
    isShowTextTitle: boolean
    /** Of a cell, in millimetres. */
    size: number
    /** 0: characters are written. 1: pinyin is written. */
    type: number
    gridType: 'tian_zi_ge' | 'fang_ge' | 'mi_zi_ge' | 'kuo_hao'
    gridColor: SheetColor
    pinyinColor: SheetColor
    isBold: boolean
    wordColor: string
  }
}

/** A blank in a text, counted in UTF-16 units. */
export interface BlankMark {
  start: number
  /** After the last blanked character. */
  end: number
  text: string
  pinyin?: string
}

export interface Passage {
  title: string
  text: string
  titleMark: BlankMark[]
  textMark: BlankMark[]
}

export interface TextBlankQuestion extends SheetPositions {
  type: 'TextBlank' | 'SceneBlank' | 'TextSceneBlank' | ''
  content: Passage[]
  config: PupilFields & {
    title: string
    /** Type sizes are in points. */
    titleSize: number
    textInfoSize: number
    textNameSize: number
    textSize: number
    /** 0: 宋体. 1: 楷体. */
    textFont: number
    /** A tap hides 0: one character, 1: the characters up to the next punctuation mark. */
    type: number
    /** A blank is 0: a line, 1: brackets, 2: a grid. */
    hideType: number
    showPy: boolean
    gridType: string
    gridColor: string
    wordColor: string
  }
}

export interface DictationQuestion {
  type: 'Dictation' | 'TextWriting'
  name: string
  /** Words separated by spaces, or a passage. */
  text: string
}

export interface EnWordItem {
  word: string
  wordClass: string
  phonetic: string
  chinese: string
  isSelected?: boolean
}

export interface EnDictationQuestion {
  type: 'EnDictation'
  name: string
  engWordList: EnWordItem[]
  /** One word a line. Only the service sends it. */
  text?: string
}

export interface EnTranslationQuestion extends SheetPositions {
  name?: string
  engWordList: Array<EnWordItem & { index?: number }>
  config: PupilFields & {
    title: string
    /** 0: a table. 1: lines. */
    type: number
    showEng: boolean
    showCh: boolean
    showPhonetic: boolean
    showWordClass: boolean
    /** Sizes are in millimetres. */
    titleSize: number
    textSize: number
    lineSize: number
    /** 0: 宋体. 1: 楷体. */
    titleFont: number
    textTitleFont: number
    textFont: number
    wordColor: string
  }
}

/** The forms in which the service keeps questions, by the part of the path that names them. */
export interface WordQuestionForms {
  pyWord: PyWordQuestion
  textBlank: TextBlankQuestion
  dictation: DictationQuestion
  'english/dictation': EnDictationQuestion
  'english/translation': EnTranslationQuestion
}

export type WordQuestionForm = keyof WordQuestionForms
/** The forms with a sheet to print. */
export type SheetForm = 'pyWord' | 'textBlank' | 'english/translation'

declare module '@/platform/appEvents' {
  interface AppEvents {
    /** One was saved or deleted, maybe on a page above a list of them. */
    wordQuestionsChanged: void
  }
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/question/page': {
      again: 'reads'
      body: QuestionSearch
      reply: PageResult<ZcQuestionItem>
    }
    'POST /user/zc/v2/record/infoByQuesId/:quesId': { again: 'reads'; reply: ZcQuestionItem }
    'DELETE /user/zc/question/delete/:id': { again: 'same' }

    'GET /user/zc/question/pyWord/detail/:id': { reply: PyWordQuestion }
    'POST /user/zc/question/pyWord/save': { again: 'adds'; body: PyWordQuestion }
    'POST /user/zc/question/pyWord/update/:id': { again: 'same'; body: PyWordQuestion }
    'POST /user/zc/question/pyWord/update/location/updateLocation/:id': {
      again: 'same'
      body: PyWordQuestion
    }

    'GET /user/zc/question/textBlank/detail/:id': { reply: TextBlankQuestion }
    'POST /user/zc/question/textBlank/save': { again: 'adds'; body: TextBlankQuestion }
    'POST /user/zc/question/textBlank/update/:id': { again: 'same'; body: TextBlankQuestion }
    'POST /user/zc/question/textBlank/update/location/updateLocation/:id': {
      again: 'same'
      body: TextBlankQuestion
    }

    'GET /user/zc/question/dictation/detail/:id': { reply: DictationQuestion }
    'POST /user/zc/question/dictation/save': { again: 'adds'; body: DictationQuestion }
    'POST /user/zc/question/dictation/update/:id': { again: 'same'; body: DictationQuestion }

    'GET /user/zc/question/english/dictation/detail/:id': { reply: EnDictationQuestion }
    'POST /user/zc/question/english/dictation/save': { again: 'adds'; body: EnDictationQuestion }
    'POST /user/zc/question/english/dictation/update/:id': {
      again: 'same'
      body: EnDictationQuestion
    }

    'GET /user/zc/question/english/translation/detail/:id': { reply: EnTranslationQuestion }
    'POST /user/zc/question/english/translation/save': {
      again: 'adds'
      body: EnTranslationQuestion
    }
    'POST /user/zc/question/english/translation/update/:id': {
      again: 'same'
      body: EnTranslationQuestion
    }
    'POST /user/zc/question/english/translation/update/location/updateLocation/:id': {
      again: 'same'
      body: EnTranslationQuestion
    }
  }
}

export const getWordQuestions = (search: QuestionSearch) =>
  apiClient.post('/user/zc/question/page', search)

/** The question as lists show it. */
export const getWordQuestionItem = (quesId: string) =>
  apiClient.post('/user/zc/v2/record/infoByQuesId/:quesId', { quesId })

export async function deleteWordQuestion(id: string) {
  await apiClient.delete('/user/zc/question/delete/:id', { id })
  appEvents.emit('wordQuestionsChanged')
  appEvents.emit('tasksDeleted')
}

export async function getWordQuestion<Form extends WordQuestionForm>(form: Form, id: string) {
  const path = `/user/zc/question/${form as WordQuestionForm}/detail/:id` as const
  const question: unknown = await apiClient.get(path, { id })
  if (question) fillInParts(question, form === 'pyWord')
  return question as WordQuestionForms[Form]
}

/** Without an id it is a new question. */
export async function saveWordQuestion<Form extends WordQuestionForm>(
  form: Form,
  question: WordQuestionForms[Form],
  id?: string,
): Promise<void> {
  const path = `/user/zc/question/${form as WordQuestionForm}` as const
  if (id)
    await apiClient.post(`${path}/update/:id`, { id }, question as never, { ifLost: 'reload' })
  else await apiClient.post(`${path}/save`, question as never, { ifLost: 'question' })
  appEvents.emit('wordQuestionsChanged')
}

/** Tells the service that the sheet is drawn and can be printed. */
export const confirmSheetDrawn = <Form extends SheetForm>(
  form: Form,
  question: WordQuestionForms[Form],
  id: string,
): Promise<void> =>
  apiClient.post(
    `/user/zc/question/${form as SheetForm}/update/location/updateLocation/:id`,
    { id },
    question as never,
  )
