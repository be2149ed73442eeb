import type { GradingZcType, QuestionZcType, ZcType } from '@/api/words/zcType'

interface ZcTypeInfo {
  desc: string
  /** Route of the printable sheet; '' where there is none. */
  printPath: string
  isV2: boolean
}

const question = (desc: string, sheet: string): ZcTypeInfo => ({
  desc,
  printPath: `pages/zc/${sheet}/showPage`,
  isV2: false,
})
const grading = (desc: string, isV2: boolean): ZcTypeInfo => ({ desc, printPath: '', isV2 })

/** Every type of word exercise and of its grading. */
export const zcTypeCatalog: Record<ZcType, ZcTypeInfo> = {
  PyToWord: question('看拼音写词语', 'chinese/pyToWord'),
  WordToPy: question('看词语写拼音', 'chinese/pyToWord'),
  TextBlank: question('课文填空', 'chinese/textBlank'),
  Dictation: question('词语听写', 'chinese/dictation'),
  TextWriting: question('课文默写', 'chinese/dictation'),
  EnDictation: question('单词听写', 'english/enDictation'),
  EnTranslation: question('中英单词互译', 'english/translation'),
  SceneBlank: question('AI情景式字词', 'chinese/scene'),
  TextSceneBlank: question('AI情景式默写', 'chinese/scene'),
  PyAndWordV2: grading('拼音词语题', true),
  EnWordTranslationV2: grading('中英单词互译V2', true),
  DictationV2: grading('词语听写', true),
  TextWritingV2: grading('课文默写', true),
  EnDictationV2: grading('单词听写', true),
  Zw: grading('作文', false),
  Math_Calc: grading('数学口算', true),
  Eng_Text_Writing: grading('英语课文默写', true),
  Biology_Reaction: grading('生化反应式', false),
  Chemistry_Equation: grading('化学方程式', false),
  Sentence_Translation: grading('句子翻译', false),
}

const defaultCorrectTypes: Partial<Record<string, GradingZcType>> = {
  Dictation: 'DictationV2',
  EnDictation: 'EnDictationV2',
  EnTranslation: 'EnWordTranslationV2',
  PyToWord: 'PyAndWordV2',
  TextWriting: 'TextWritingV2',
} satisfies Partial<Record<QuestionZcType, GradingZcType>>

/** How works on a question of this type are graded, unless something else was chosen. */
export const defaultCorrectType = (questionType?: string) => defaultCorrectTypes[questionType ?? '']

/** Types that are graded from the photos alone: teachers write no questions of them. */
const withoutQuestions: string[] = [
  'Math_Calc',
  'Biology_Reaction',
  'Chemistry_Equation',
  'Sentence_Translation',
  'Eng_Text_Writing',
] satisfies GradingZcType[]

export const hasQuestions = (type: string) => !withoutQuestions.includes(type)
