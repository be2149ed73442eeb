import { appEvents } from '@/platform/appEvents'
import { failureCode } from './failure'

/**
 * Awaits a call that adds something each time it is sent. When the reply gets lost, the error's text
 * is `doubt`: it asks the teacher to look before she sends the same again.
 */
export async function adding<T>(call: Promise<T>, doubt: string, onDoubt?: () => void): Promise<T> {
  // A phone that is offline has sent nothing.
  const wasOnline = navigator.onLine
  try {
    return await call
  } catch (error) {
    if (!wasOnline || failureCode(error) !== undefined) throw error
    onDoubt?.()
    throw Object.assign(new Error('No reply to a call that adds something'), { msg: doubt })
  }
}

const doubts = {
  taskCreated: '网络中断，可能已经发布成功，请先到作业列表查看',
  classesChanged: '网络中断，可能已经创建成功，请先到班级列表查看',
}

/** The same for what has a place in the app's lists, which reload. */
export async function creating<T>(event: keyof typeof doubts, call: Promise<T>): Promise<T> {
  const reload = () => appEvents.emit(event)
  const created = await adding(call, doubts[event], reload)
  reload()
  return created
}

export const commentDoubt = '网络中断，点评可能已经提交，请先查看'
