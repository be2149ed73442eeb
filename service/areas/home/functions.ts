import type { KingKongItem } from '@/api/home/home'

/** A page of the app, with what is added to its query. */
const page = (name: string, appNativeUrl: string, params: Record<string, string> = {}) => ({
  name,
  jumpType: 'Native',
  appNativeUrl,
  appNativeParams: Object.entries(params).map(([key, value]) => ({ key, value })),
})

/** For schools only: neither kindergartens nor universities have any use for it. */
const atSchool = (item: KingKongItem): KingKongItem => ({
  ...item,
  stage: ['PRIMARY', 'MIDDLE', 'HIGH'],
})

const familyApp = {
  jumpType: 'MiniProgram',
  miniProgramOriginalId: 'gh_1d09e3b52a6c',
  miniProgramPath: '/pages/index/index',
}

/** Everything that the service offers on the app's tab pages; lists.ts says where and to whom. */
export const functions = {
  essay: atSchool(page('作文批改', '/pages/zw/upload/index', { zwType: 'Chinese' })),
  englishEssay: atSchool(page('英语作文', '/pages/zw/upload/index', { zwType: 'English' })),
  smartWork: page('作业批改', '/pages/homework/smart/fastUpload/index'),
  words: atSchool(page('字词批改', '/pages/zc/index')),
  englishWords: atSchool(page('单词批改', '/pages/zc/index', { mode: 'eng' })),
  answerSheet: page('答题卡', '/pages/index/chooseAnswerSheet/index'),

  essayHomework: atSchool(
    page('布置作文', '/pages/class/createHomework/index', { zwType: 'Chinese' }),
  ),
  englishHomework: atSchool(
    page('布置作文', '/pages/class/createHomework/index', { zwType: 'English' }),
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
    ...atSchool(page('词语听写', '/pages/zc/chinese/dictation/showPage')),
    badgeText: '可播报',
    badgeColor: '#0e7a64',
  },
  textBlank: atSchool(page('课文填空', '/pages/zc/chinese/blankTextSelect')),
  englishDictation: atSchool(
    page('单词听写', '/pages/zc/english/wordSelect', { type: 'EnDictation' }),
  ),
  sheets: page('成绩单', '/pages/private-score/createWizard/index'),

  agents: page('AI备课', '/pages/agent/index'),
  questions: atSchool(page('作文题库', '/pages/question/index')),
  wrongBook: atSchool(page('错题集', '/pages/wrong/h5/index')),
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

export type FunctionKey = keyof typeof functions
