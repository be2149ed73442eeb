import type { QuestionZcType } from '@/api/words/zcType'

interface WordQuestionKind {
  /** The colour of the type's tag. */
  color: string
  /** The same on pictures and large areas: from the first colour to the second. */
  gradient: readonly [string, string]
  /** Address of the page that edits a question. */
  editor: (id: string) => `/${string}`
  /** The page where a new question begins; it takes the type as `type`. */
  creationPage: `/${string}`
}

const red = { color: '#F83E3E', gradient: ['#FF9B8F', '#FF6940'] } as const
const amber = { color: '#FFA24C', gradient: ['#FFCA8F', '#FFA440'] } as const
const blue = { color: '#4CACFF', gradient: ['#8FD0FF', '#40B6FF'] } as const
const green = { color: '#16DC4E', gradient: ['#98EA00', '#05E135'] } as const
const violet = { color: '#4C6DFF', gradient: ['#E58FFF', '#D940FF'] } as const

/** One sheet shows either pinyin or words, and lists keep both under `PyToWord`. */
const pinyin: WordQuestionKind = {
  ...red,
  editor: (id) => `/pages/zc/chinese/pyToWord/wordSelect?zcId=${id}&type=PyToWord`,
  creationPage: '/pages/zc/chinese/wordTextSelect',
}

/** Colours and pages of each type of word-exercise question. */
export const wordQuestionKinds: Record<QuestionZcType, WordQuestionKind> = {
  PyToWord: pinyin,
  WordToPy: pinyin,
  TextBlank: {
    ...amber,
    editor: (id) => `/pages/zc/chinese/textBlank/showPage?id=${id}&type=TextBlank`,
    creationPage: '/pages/zc/chinese/blankTextSelect',
  },
  Dictation: {
    ...blue,
    editor: (id) => `/pages/zc/chinese/dictation/showPage?zcId=${id}&type=Dictation`,
    creationPage: '/pages/zc/chinese/dictation/showPage',
  },
  TextWriting: {
    ...blue,
    editor: (id) => `/pages/zc/chinese/dictation/showPage?zcId=${id}&type=TextWriting`,
    creationPage: '/pages/zc/chinese/dictation/showPage',
  },
  EnDictation: {
    ...red,
    editor: (id) => `/pages/zc/english/wordSelect?zcId=${id}&type=EnDictation`,
    creationPage: '/pages/zc/english/wordSelect',
  },
  EnTranslation: {
    ...amber,
    editor: (id) => `/pages/zc/english/wordSelect?zcId=${id}&type=EnTranslation`,
    creationPage: '/pages/zc/english/wordSelect',
  },
  SceneBlank: {
    ...green,
    editor: (id) => `/pages/zc/chinese/scene/showPage?type=SceneBlank&id=${id}`,
    creationPage: '/pages/zc/chinese/scene/index',
  },
  TextSceneBlank: {
    ...violet,
    editor: (id) => `/pages/zc/chinese/scene/showPage?type=TextSceneBlank&id=${id}`,
    creationPage: '/pages/zc/chinese/sceneDictation/index',
  },
}

/** Address of the page where a question of this type begins. */
export const creationAddress = (type: QuestionZcType) =>
  `${wordQuestionKinds[type].creationPage}?type=${type}` as const
