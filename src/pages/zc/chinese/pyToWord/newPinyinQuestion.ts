/*
 * Supplies the settings and empty positions that a new pinyin question starts with, built afresh
 * on each call, so changing one question leaves others alone.
 */
import type { PyWordQuestion } from '@/api/words/wordQuestions'

export const newPinyinQuestion = (): PyWordQuestion => ({
  content: [],
  config: {
    title: '看拼音写词语',
    isShowTextTitle: true,
    size: 12,
    type: 0,
    showName: true,
    showStudentNo: true,
    showScore: true,
    gridType: 'tian_zi_ge',
    gridColor: 'green',
    pinyinColor: 'green',
    isBold: false,
    wordColor: '#63B169',
  },
  location: { height: 0, width: 0 },
  userInfoLoc: { nameLoc: {}, studentNoLoc: {}, scoreLoc: {} },
  pageNoLoc: {},
})
