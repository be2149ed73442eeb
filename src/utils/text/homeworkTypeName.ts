/**
 * Maps the key of a kind of homework to its Chinese name, with fallbacks for keys that the table
 * lacks.
 */
const homeworkTypeNames: Record<string, string> = {
  Zw: '作文作业',
  PyToWord: '看拼音写词语',
  Dictation: '词语听写',
  TextWriting: '课文默写',
  EnDictation: '单词听写',
  EnTranslation: '中英互译',
  TextBlank: '课文填空',
  SceneBlank: 'AI情景文字词',
  TextSceneBlank: 'AI情景式默写',
  Math_Calc: '数学口算',
  Biology_Reaction: '生物反应式',
  Chemistry_Equation: '化学方程式',
  Sentence_Translation: '英语句子翻译',
  Eng_Text_Writing: '英语课文默写',
  Word_Single_Choice: '英语单词单选题',
  SmartHomework: 'AI批改作业',
  NormalHomework: '普通作业',
  PrivateScore: '私密成绩',
  Comment: '班级评语',
}

/**
 * The default applies only when the argument is left out; an empty fallback falls through to 作文作业.
 */
export const getHomeworkTypeName = (key: string, fallback = homeworkTypeNames.NormalHomework) =>
  homeworkTypeNames[key] || fallback || homeworkTypeNames.Zw
