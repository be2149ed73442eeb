/** The word-exercise questions that a teacher writes. */
export const questionTypes = [
  'PyToWord',
  'WordToPy',
  'TextBlank',
  'Dictation',
  'TextWriting',
  'EnDictation',
  'EnTranslation',
  'SceneBlank',
  'TextSceneBlank',
] as const

export type QuestionZcType = (typeof questionTypes)[number]

/** Says how an upload or a homework is graded. The last five are graded without a question. */
export type GradingZcType =
  | 'PyAndWordV2'
  | 'EnWordTranslationV2'
  | 'DictationV2'
  | 'TextWritingV2'
  | 'EnDictationV2'
  | 'Math_Calc'
  | 'Eng_Text_Writing'
  | 'Biology_Reaction'
  | 'Chemistry_Equation'
  | 'Sentence_Translation'

export type ZcType = QuestionZcType | GradingZcType | 'Zw'
