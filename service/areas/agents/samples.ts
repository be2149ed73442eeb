import { localTime } from '@service/core/clock'
import { daysAgo, defineSample } from '@service/core/samples'
import { sampleAccounts } from '@service/school/samples'
import { chats } from './chats'

/** More than one page of the history. */
export const sampleChats = defineSample((context) => {
  const teacherId = sampleAccounts(context).teacher.id
  const add = (days: number, agentId: string, title: string, firstMsg: string) => {
    const { state, clock } = daysAgo(context, days)
    return chats(state).add({
      teacherId,
      agentId,
      title,
      firstMsg,
      createTime: localTime(clock.now()),
    })
  }
  add(1, 'seats', '四年级2班座位表', '')
  add(2, 'timer', '课堂计时', '')
  return Array.from({ length: 12 }, (_, index) =>
    add(3 + index, 'lessonPlan', `第${index + 1}课 教案`, '年级：四年级；课题：观潮；课时：2课时'),
  )
})
