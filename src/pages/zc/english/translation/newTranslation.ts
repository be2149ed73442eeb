import type { EnTranslationQuestion } from '@/api/words/wordQuestions'

export const newTranslation = (): EnTranslationQuestion => ({
  engWordList: [],
  config: {
    type: 1,
    showEng: false,
    showCh: true,
    showPhonetic: false,
    showWordClass: false,
    title: '第一课 英语英汉互译',
    titleSize: 5.29,
    textSize: 4.23,
    titleFont: 1,
    textTitleFont: 1,
    textFont: 0,
    lineSize: 12,
    showName: true,
    showStudentNo: true,
    showScore: true,
    wordColor: '#63B169',
  },
  location: { height: 0, width: 0 },
  userInfoLoc: { nameLoc: {}, studentNoLoc: {}, scoreLoc: {} },
  pageNoLoc: {},
})
