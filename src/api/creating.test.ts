/*
 * Checks four outcomes of creating a class: the message that the teacher gets and how often the
 * class lists are told to reload.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { stubService } from '@/testSupport'
import { createClass } from './classes/classes'
import { failureMessage } from './failure'

// Each row: outcome, online or not, reply, expected message, expected reloads.
it.each([
  ['created', true, { code: 200 }, undefined, 1],
  ['refused', true, { code: 500, msg: '班级已满' }, '班级已满', 0],
  ['perhaps created', true, undefined, '网络中断，可能已经创建成功，请先到班级列表查看', 1],
  ['never sent', false, undefined, '班级创建失败', 0],
])(
  'a class that was %s: the lists reload if it may exist',
  async (_, isOnline, reply, text, times) => {
    // The last two rows both have no reply; only being online or offline tells them apart.
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
    stubService(() => reply)
    const reload = vi.fn()
    onTestFinished(appEvents.on('classesChanged', reload))
    const newClass = { grade: 'GRADE_4', classNum: '1班', name: '' }
    const outcome = await createClass(newClass).then(
      () => undefined,
      (error) => failureMessage(error, '班级创建失败'),
    )
    expect([outcome, reload.mock.calls.length]).toEqual([text, times])
  },
)
