/*
 * Follows the names found by number through a failed load, a reload and a class that is gone, with
 * classes 10 and 20.
 */
import { expect, it, vi } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { useUserStore } from '@/stores/modules/user'
import { stubService } from '@/testSupport'
import { useExam } from './useExam'

const template = { code: 200, data: { classIds: [10, 20] } }
const list = (...pupils: object[]) => ({ code: 200, data: pupils })
const first = list(
  { id: 101, studentNo: '01', name: '王一' },
  { id: 102, studentNo: '02', name: '张二' },
)
const second = list({ id: 201, studentNo: '01', name: '李三' })

it('names pupils by their number only once all classes are known, or gone', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const userInfo = { id: 1 }
  useUserStore().setLoginInfo({ token: 'a', expireTime: Date.now() + 60_000, userInfo })
  // While this is undefined, the list of class 20 fails, and class 10 gives no names either.
  let reply: object | undefined
  stubService(({ path }) => {
    if (path.endsWith('/student/list/10')) return first
    if (!path.endsWith('/student/list/20')) return template
    if (!reply) throw new Error('offline')
    return reply
  })
  const names = async () => {
    await exam.loadClassRosters()
    return [...exam.rosterNames.value.values()]
  }

  let exam = useExam('1')
  await exam.loadTemplate()
  expect([await names(), exam.roster.value]).toEqual([[], []])
  reply = second
  // Both classes have 01, so its name is emptied and the class has to be chosen.
  expect([await names(), exam.needsClass.value]).toEqual([['', '张二'], true])
  reply = list({ id: 202, studentNo: '02', name: '李三' })
  // Without the event the finished load would be used again, and the new list never requested.
  appEvents.emit('listsOutdated')
  expect(await names()).toEqual(['王一', ''])

  // A refusal with a code counts as an empty class, unlike being offline, so the names of class 10
  // stand.
  reply = { code: 1002, msg: '班级不存在' }
  exam = useExam('2')
  await exam.loadTemplate()
  expect([await names(), exam.needsClass.value]).toEqual([['王一', '张二'], false])
})
