import { appEvents } from '@/platform/appEvents'
import { askModal } from '@/platform/dialogs'
import { isReplyLost, LostReply } from './failure'

/** What the teacher reads when the reply to a call got lost: it may have worked, and where to look. */
const doubts = {
  task: '可能已经发布成功，请先到作业列表查看，以免重复发布',
  class: '可能已经创建成功，请先到班级列表查看，以免重复创建',
  pupil: '学生可能已经添加，请先查看学生名单，以免重复添加',
  transfer: '学生可能已经转班，请先查看学生名单',
  comment: '点评可能已经提交，请先查看，以免重复点评',
  reminder: '提醒可能已经发出，再次提醒会重复通知家长',
  grading: '可能已经提交批改，请先查看批改状态，以免重复占用今日批改次数',
  work: '可能已经提交成功，请先查看该学生的作业，以免重复提交',
  card: '答题卡可能已经提交，请先到扫描记录查看，以免重复批改',
  points: '积分可能已经调整，请先到小程序的“班宠积分”查看，以免重复调整',
  scores: '分数可能已经调整，请先查看学生的分数，以免重复调整',
  essayQuestion: '题目可能已经保存，请先到作文库查看，以免重复保存',
  question: '题目可能已经保存，请先到题目列表查看，以免重复保存',
  answer: '参考答案可能已经保存，请先在参考答案列表中查看，以免重复保存',
  preset: '可能已经保存，请先点“使用常用要求”查看，以免重复保存',
  export: '可能已经开始导出，请先到“我的导出”查看，以免重复导出',
  chat: '对话可能已经创建，请先到“历史记录”查看',
  feedback: '反馈可能已经提交，再次提交可能会重复',
  sms: '验证码可能已经发出，请先查看手机短信',
}

/**
 * Null where the teacher needs no question: a repetition does no harm, or the caller itself finds out
 * what has happened.
 */
export type Doubt = keyof typeof doubts | null

/** The calls that are on their way, by all that they send. */
const unanswered = new Map<string, Promise<unknown>>()

/**
 * Sends a call, unless an equal one is still on its way, whichever page has sent it: then it awaits
 * that one's reply. When the reply gets lost, the lists load again, and the teacher is asked to look
 * before she sends the same once more. With 'reload' it is a change, which is always sent: another
 * one may have followed the equal one.
 */
export function sendOnce(
  { method, path, json }: { method: string; path: string; json: unknown },
  doubt: Doubt | 'reload',
  send: () => Promise<unknown>,
): Promise<unknown> {
  const begin = () =>
    send().catch((error) => {
      if (!isReplyLost(error)) throw error
      appEvents.emit('listsOutdated')
      if (doubt === 'reload') throw new LostReply('没有收到回复，可能已成功')
      throw doubt ? tellLost(doubt) : error
    })
  if (doubt === 'reload') return begin()
  const key = JSON.stringify([method, path, json], withoutPhotos)
  const sent = unanswered.get(key) ?? begin().finally(() => unanswered.delete(key))
  unanswered.set(key, sent)
  return sent
}

let photos = 0
/** Two photos are never the same, and JSON would show none of their content. */
const withoutPhotos = (_: string, value: unknown) => (value instanceof Blob ? (photos += 1) : value)

/** Asks the teacher to look first. The error is for those who wait for the call. */
export function tellLost(doubt: keyof typeof doubts): LostReply {
  void askModal({
    title: '没有收到回复',
    content: doubts[doubt],
    confirmText: '知道啦',
    showCancel: false,
  })
  return new LostReply()
}
