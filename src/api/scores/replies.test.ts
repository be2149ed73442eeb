/*
 * Pins how differently the sheet calls judge the same successful envelope. A save fails only on an
 * explicit refusal, an export also on null, and a deletion unless the service clearly confirms it.
 */
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { failureMessage } from '@/api/failure'
import { saveScoreRecord } from './records'
import { deleteDraft, exportSheet, findDraft } from './sheets'

const scores = { studentId: 0, studentName: '', studentNo: '', items: [] }
/**
 * The empty fallback makes an error without a message of its own show up as '' instead of passing
 * for one of the expected texts.
 */
const outcomeOf = (call: Promise<unknown>) =>
  call.then(
    () => 'done',
    (error: unknown) => failureMessage(error, ''),
  )

/** What a successful envelope says of a save, an export and a deletion. */
it.each<[data: unknown, save: string, sheet: string, deletion: string]>([
  [true, 'done', 'done', 'done'],
  [{ re: true }, 'done', 'done', 'done'],
  [undefined, 'done', 'done', '删除失败'],
  [null, 'done', '导出出错了', '删除失败'],
  [false, '保存失败', '导出出错了', '删除失败'],
  [{ data: false }, '保存失败', '导出出错了', '删除失败'],
  [{ success: false }, '保存失败', '导出出错了', '删除失败'],
  [{ success: false, msg: '成绩单已锁定' }, '成绩单已锁定', '成绩单已锁定', '删除失败'],
])('takes the reply %j for an outcome', async (data, save, sheet, deletion) => {
  // deleteDraft has one fixed message, so even the reply with '成绩单已锁定' ends in '删除失败'.
  stubService(() => ({ code: 200, data }))
  expect(await outcomeOf(saveScoreRecord('1', '2', scores))).toBe(save)
  expect(await outcomeOf(exportSheet('1'))).toBe(sheet)
  expect(await outcomeOf(deleteDraft('1'))).toBe(deletion)
})

it.each([
  [7, '7'],
  [{ data: '7' }, '7'],
  [null, undefined],
  [undefined, undefined],
])('finds the draft %j', async (data, id) => {
  stubService(() => ({ code: 200, data }))
  // The number 7 must come back as the text '7', and null as undefined, not as the text 'null'.
  expect(await findDraft('1')).toBe(id)
})
