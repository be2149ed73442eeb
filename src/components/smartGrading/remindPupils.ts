import { failureMessage } from '@/api/failure'
import { remindSmartHomework } from '@/api/smartGrading/smartSubmissions'
import { toast } from '@/platform/dialogs'

/** Reminds all pupils who have not handed in, through their parents' WeChat. */
export async function remindPupils(homeworkId: string) {
  try {
    const reply = await remindSmartHomework(homeworkId)
    const { remindCount, unfollowCount } = (reply && 'data' in reply ? reply.data : reply) ?? {}
    toast(`已提醒${remindCount ?? 0}人，未关注${unfollowCount ?? 0}人`)
  } catch (error) {
    console.warn(error)
    toast(failureMessage(error, '提醒发送失败'))
  }
}
