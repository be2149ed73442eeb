import { failureMessage } from '@/api/failure'
import { notifyCorrected, remindToSubmit } from '@/api/homework/notices'
import { chooseAction, toast } from '@/platform/dialogs'

/** Lets the teacher choose what to remind the class of: to hand in, or that the grading is done. */
export const remindClass = (homeworkId: string) =>
  chooseAction({
    作业提交提醒: () => send(remindToSubmit(homeworkId)),
    批改完成提醒: () => send(notifyCorrected(homeworkId)),
  })

async function send(notice: Promise<unknown>) {
  try {
    const reply = await notice
    if (reply !== false && reply != null) toast('提醒成功！')
  } catch (error) {
    console.warn(error)
    toast(failureMessage(error, '提醒失败，请稍后重试'))
  }
}
