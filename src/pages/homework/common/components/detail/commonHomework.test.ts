/*
 * Checks the pure functions behind the homework page: the refusal to hand in, the reading of a
 * sparse record and the reminder text.
 */
import { expect, it } from 'vitest'
import { missingNamesText, noHomework, refusalToHandIn, toCommonHomework } from './commonHomework'

// The last case has a type that is accepted, so it shows that the schedule is checked first.
it.each([
  [{ submitType: '1' }, undefined],
  [{ submitType: 'MIXED' }, undefined],
  [{ submitType: 'AUDIO' }, '录音作业暂不支持提交'],
  [{ submitType: 'TEXT' }, '文本作业暂不支持提交'],
  [{ submitType: '' }, '当前作业暂不支持提交'],
  [{ submitType: 'IMAGE', isScheduled: true }, '该任务在定时发布前暂无法提交'],
])('a teacher hands in %j for a pupil, unless: %s', (fields, refusal) => {
  expect(refusalToHandIn({ ...noHomework, ...fields })).toBe(refusal)
})

// `createTime` stands in for the absent publish time, cut to the minute, and a null type becomes
// an empty string.
it('reads a homework that has hardly any fields', () => {
  const record = { id: '7', classId: '5', createTime: '2025-03-07T08:05:09', submitType: null }
  const read = { ...noHomework, publishTime: '2025-03-07 08:05' }
  expect(toCommonHomework(record)).toEqual(read)
})

it('counts missing pupils without a name, but does not list them', () => {
  const pupils = ['王一', '', '李二'].map((studentName) => ({ studentName }))
  expect(missingNamesText('朗读《走月亮》并录音给家长听', pupils)).toBe(
    `【作业通知-朗读《走月亮》并录音给家长听】
-----------------------------
有以下3位成员未提交：
王一、李二
-----------------------------
请前往“GradwynAI伴学”小程序完成作业提交`,
  )
})
