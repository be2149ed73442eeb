/*
 * Feeds readImport raw body texts, as it parses and judges the envelope itself, and checks the
 * defaults for absent parts and the `msg` of each refusal.
 */
import { expect, it } from 'vitest'
import { readImport } from './imports'

it.each([
  [
    { code: 0, data: {} },
    { errors: [], summary: { totalCount: 0 } },
  ],
  [{ code: 200, data: { errors: ['缺少姓名'] } }, { errors: ['缺少姓名'] }],
  [{ success: true, data: { subjects: null } }, { subjects: [] }],
])('takes %j for an import', (reply, result) => {
  expect(readImport(JSON.stringify(reply), 200)).toMatchObject(result)
})

// A success code without data is refused, and so is 2001 although data came with it.
it.each([
  [{ code: 200 }, '导入失败'],
  [{ code: 2001, data: {}, msg: '请重新登录' }, '请重新登录'],
  [null, '导入失败'],
])('takes %j for a refusal', (reply, msg) => {
  expect(() => readImport(JSON.stringify(reply), 200)).toThrow(expect.objectContaining({ msg }))
})

it('says that a reply was no reply of the service', () => {
  const msg = '导入结果解析失败(HTTP 200)'
  expect(() => readImport('<html>', 200)).toThrow(expect.objectContaining({ msg }))
})
