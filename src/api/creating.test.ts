import { expect, it, onTestFinished, vi } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { stubService } from '@/testSupport'
import { createClass } from './classes/classes'
import { failureMessage } from './failure'

it.each([
  ['created', { code: 200 }, undefined, 1],
  ['refused', { code: 500, msg: '班级已满' }, '班级已满', 0],
  ['perhaps created', undefined, '网络中断，可能已经创建成功，请先到班级列表查看', 1],
])('a class that was %s: the lists reload unless it was refused', async (_, reply, text, times) => {
  stubService(() => reply)
  const reload = vi.fn()
  onTestFinished(appEvents.on('classesChanged', reload))
  const newClass = { grade: 'GRADE_4', classNum: '1班', name: '' }
  const outcome = await createClass(newClass).then(
    () => undefined,
    (error) => failureMessage(error, '班级创建失败'),
  )
  expect([outcome, reload.mock.calls.length]).toEqual([text, times])
})
