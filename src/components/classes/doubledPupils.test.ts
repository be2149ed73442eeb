/*
 * Checks which pairs of an old and an added pupil count as the same person and which stay unclear.
 * A pair is written as the old name and number, an equals sign and the added number.
 */
import { expect, it } from 'vitest'
import { findDoubles, type Double } from './doubledPupils'

const textOf = ({ old, added }: Double) => `${old.name}${old.studentNo}=${added.studentNo}`

it.each([
  ['names, then the same with numbers', '张三 李四', '张三1 李四2 王五3', '张三=1 李四=2', ''],
  ['new numbers', '张三1 李四2', '张三7 李四8', '张三1=7 李四2=8', ''],
  ['one with another number', '张三1', '张三7', '', '张三1=7'],
  ['one who had no number', '张三', '张三1', '', '张三=1'],
  ['nobody again', '张三1', '李四1', '', ''],
  ['two namesakes on the old list', '张伟1 张伟2 李四', '张伟3 李四', '李四=', '张伟1=3 张伟2=3'],
  ['two namesakes on the new list', '张伟', '张伟1 张伟2', '', '张伟=1 张伟=2'],
  ['namesakes with their numbers', '张伟1 张伟2', '张伟2 张伟1 张伟3', '张伟2=2 张伟1=1', ''],
])('finds pupils who were on the list: %s', (_, before, added, same, unclear) => {
  const pupils = `${before} ${added}`.split(' ').map((text, id) => {
    const [, name, studentNo] = /^(\D+)(\d*)$/.exec(text)!
    return { id: String(id), name, studentNo }
  })
  // The old pupils come first in the joined text, so their positions here equal their ids there.
  const known = new Set(before.split(' ').map((_pupil, id) => String(id)))
  const found = findDoubles(pupils, known)
  // Pairs follow the order of the added pupils, hence 张伟2 before 张伟1 in the last case; 张伟3 is in
  // neither result, as both old namesakes are already matched.
  expect(found.same.map(textOf).join(' ')).toBe(same)
  expect(found.unclear.map(textOf).join(' ')).toBe(unclear)
})
