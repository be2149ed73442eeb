/*
 * Fills the history of the sample teacher with fourteen chats: two without a form and twelve
 * lesson plans. The plans then get answers, and the first also gets files and a second question.
 * It is returned as `plan` for those who need a chat with everything in it.
 */
import { localTime } from '@service/core/clock'
import { daysAgo, defineSample } from '@service/core/samples'
import { sampleAccounts } from '@service/school/samples'
import { addAnswer } from './answers'
import { chats } from './chats'

const answered = (title: string, content: string) => ({
  title,
  content,
  documents: [],
  pictures: [],
})

/** More than one page of the history. */
export const sampleChats = defineSample((context) => {
  const teacherId = sampleAccounts(context).teacher.id
  // `typeof lessonPlan` is used as a type only, so it may stand ahead of the constant.
  const add = (days: number, agentId: string, title: string, form = [] as typeof lessonPlan) => {
    // The state and clock of an earlier day, so that `createTime` differs from chat to chat and
    // the history has an order.
    const { state, clock } = daysAgo(context, days)
    const firstMsg = form.map(({ title, content }) => `${title}：${content}`).join('；')
    const createTime = localTime(clock.now())
    return chats(state).add({ teacherId, agentId, title, firstMsg, createTime, form })
  }
  const lessonPlan = [
    answered('年级', '四年级'),
    answered('课题', '观潮'),
    answered('课时', '2课时'),
  ]
  add(1, 'seats', '四年级2班座位表')
  add(2, 'timer', '课堂计时')
  // Plans are 3 to 14 days old. Each gets its own copy of the array; with a shared one, the files
  // pushed below would turn up in all twelve.
  const plans = Array.from({ length: 12 }, (_, index) =>
    add(3 + index, 'lessonPlan', `第${index + 1}课 教案`, [...lessonPlan]),
  )
  plans[0].form.push({
    title: '参考资料',
    content: '',
    documents: [{ name: '观潮 教学参考.pdf', fileUrl: '/storage/sample.pdf' }],
    pictures: [{ name: '', fileUrl: '/cdn/inReplies/activity.svg' }],
  })
  // Runs after the push, so that `addAnswer` is given the first plan with its form complete.
  for (const chat of plans) addAnswer(context, chat)
  addAnswer(context, plans[0], '第二课时能不能多留一些朗读的时间？')
  return { plan: plans[0] }
})
