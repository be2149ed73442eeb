/*
 * Describes the tiles that lead from the tab pages to the functions of the app. Most are built by
 * page, which turns a plain object into the list of pairs that a tile carries: { zwType: 'Chinese'
 * } becomes one entry with key zwType and value Chinese. Tiles for different subjects or exercises
 * can therefore share one address and differ only in these pairs. schoolsOnly wraps a finished
 * tile and returns a copy with its school stages set. Tiles that open a web page, an agent or a
 * mini program are written out, as they need other fields than page gives.
 */
import type { KingKongItem } from '@/api/home/home'

/** A page of the app, with what is added to its query. */
const page = (name: string, appNativeUrl: string, params: Record<string, string> = {}) => ({
  name,
  jumpType: 'Native',
  appNativeUrl,
  appNativeParams: Object.entries(params).map(([key, value]) => ({ key, value })),
})

/** Hides a tile from kindergarten and university teachers. */
const schoolsOnly = (item: KingKongItem): KingKongItem => ({
  ...item,
  stage: ['PRIMARY', 'MIDDLE', 'HIGH'],
})

/**
 * What the two tiles for families have in common. It has no name and so is no tile yet: each of
 * them spreads it and adds its own name, and ownChild also a role. A changed id or path thus
 * reaches both.
 */
const familyApp = {
  jumpType: 'MiniProgram',
  miniProgramOriginalId: 'gh_1d09e3b52a6c',
  miniProgramPath: '/pages/index/index',
}

/** All function tiles of the tab pages. lists.ts says where they appear, and for whom. */
export const functions = {
  essay: schoolsOnly(page('作文批改', '/pages/zw/upload/index', { zwType: 'Chinese' })),
  englishEssay: schoolsOnly(page('英语作文', '/pages/zw/upload/index', { zwType: 'English' })),
  smartWork: page('作业批改', '/pages/homework/smart/fastUpload/index'),
  words: schoolsOnly(page('字词批改', '/pages/zc/index')),
  englishWords: schoolsOnly(page('单词批改', '/pages/zc/index', { mode: 'eng' })),
  answerSheet: page('答题卡', '/pages/index/chooseAnswerSheet/index'),

  essayHomework: schoolsOnly(
    page('布置作文', '/pages/class/createHomework/index', { zwType: 'Chinese' }),
  ),
  englishHomework: schoolsOnly(
    page('布置作文', '/pages/class/createHomework/index', { zwType: 'English' }),
  ),
  wordHomework: schoolsOnly(
    page('布置听写', '/pages/class/zcHomework/index', {
      zcType: 'Dictation',
      correctType: 'DictationV2',
    }),
  ),
  pinyinHomework: schoolsOnly(
    page('布置拼音', '/pages/class/zcHomework/index', {
      zcType: 'PyToWord',
      correctType: 'PyAndWordV2',
    }),
  ),
  recitationHomework: schoolsOnly(
    page('布置默写', '/pages/class/zcHomework/index', {
      zcType: 'TextWriting',
      correctType: 'TextWritingV2',
    }),
  ),
  englishWordHomework: schoolsOnly(
    page('布置听写', '/pages/class/zcHomework/index', {
      zcType: 'EnDictation',
      correctType: 'EnDictationV2',
    }),
  ),
  translationHomework: schoolsOnly(
    page('布置互译', '/pages/class/zcHomework/index', {
      zcType: 'EnTranslation',
      correctType: 'EnWordTranslationV2',
    }),
  ),
  smartHomework: page('AI批改作业', '/pages/homework/smart/index'),
  commonHomework: page('普通作业', '/pages/homework/common/index'),
  checkin: page('打卡', '/pages/homework/clock/index'),
  scanHomework: page('扫码作业', '/pages/homework/scan/new'),

  pinyin: {
    ...page('看拼音写词', '/pages/zc/chinese/wordTextSelect', { type: 'PyToWord' }),
    stage: ['PRIMARY'],
  },
  dictation: {
    ...schoolsOnly(page('词语听写', '/pages/zc/chinese/dictation/showPage')),
    badgeText: '可播报',
    badgeColor: '#0e7a64',
  },
  textBlank: schoolsOnly(page('课文填空', '/pages/zc/chinese/blankTextSelect')),
  englishDictation: schoolsOnly(
    page('单词听写', '/pages/zc/english/wordSelect', { type: 'EnDictation' }),
  ),
  sheets: page('成绩单', '/pages/private-score/createWizard/index'),
  publishedSheets: page('我的成绩单', '/pages/private-score/index'),

  agents: page('AI备课', '/pages/agent/index'),
  questions: schoolsOnly(page('作文题库', '/pages/question/index')),
  wrongBook: schoolsOnly(page('错题集', '/pages/wrong/h5/index')),
  comments: page('班级评语', '/pages/class/comment/index'),
  export: {
    ...page('批量导出', '/pages/my/export/index'),
    nativeParams: [{ key: 'popupRef', value: 'exportModalRef' }],
  },
  guide: { name: '使用指南', jumpType: 'Custom', customUrl: '/h5/pages/guide/index' },
  timer: { name: '课堂计时', jumpType: 'Webview', agentId: 'timer', badgeText: '新' },
  seats: { name: '排座位', jumpType: 'Webview', agentId: 'seats' },
  familyApp: { ...familyApp, name: '家长小程序' },
  ownChild: { ...familyApp, name: '孩子的作业', role: 'PARENT' },
} satisfies Record<string, KingKongItem>

/**
 * The exact keys of the table, such as 'essay' or 'timer', so a misspelt key elsewhere is a type
 * error. This works because satisfies checks the tiles without widening the object; a
 * Record<string, KingKongItem> annotation would turn this type into string. A new tile adds its
 * key by itself.
 */
export type FunctionKey = keyof typeof functions
