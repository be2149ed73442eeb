import { appEvents } from '@/platform/appEvents'
import { failureCode } from './failure'

const doubts = {
  taskCreated: '网络中断，可能已经发布成功，请先到作业列表查看',
  classesChanged: '网络中断，可能已经创建成功，请先到班级列表查看',
}

/**
 * Awaits a call that creates something, and has the lists reload. They also do when the reply gets
 * lost, and the teacher is asked to look there first: sent again, it might exist twice.
 */
export async function creating<T>(event: keyof typeof doubts, call: Promise<T>): Promise<T> {
  try {
    const created = await call
    appEvents.emit(event)
    return created
  } catch (error) {
    if (failureCode(error) !== undefined) throw error
    appEvents.emit(event)
    throw Object.assign(new Error('No reply to a call that creates'), { msg: doubts[event] })
  }
}
