import type { ZcType } from '@/api/words/zcType'

/** The page's title for each type of homework. */
export const titles: Partial<Record<ZcType, string>> = {
  PyToWord: '看拼音写词语',
  WordToPy: '看词语写拼音',
  TextWriting: '语文默写',
  Dictation: '词语听写',
  TextBlank: '课文填空',
  SceneBlank: 'AI情景式字词',
  TextSceneBlank: 'AI情景式默写',
  EnDictation: '英语听写',
  EnTranslation: '英汉互译',
  Math_Calc: '口算批改',
  Sentence_Translation: '句子翻译',
  Eng_Text_Writing: '英语课文默写',
}
