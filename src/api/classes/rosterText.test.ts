/*
 * Lines with several pairs of name and number are split; a single pair or trailing words stay as
 * typed.
 */
import { expect, it } from 'vitest'
import { toRosterText } from './rosterText'

it.each([
  ['张三 1201 李四 1202', '张三 1201\n李四 1202'],
  ['张三 1201\t李 四　1202 王五 1203\n赵六', '张三 1201\n李 四　1202\n王五 1203\n赵六'],
  ['张三 1201 ', '张三 1201 '],
  ['张三 1201 转学', '张三 1201 转学'],
  ['欧阳 娜娜\r\n李四', '欧阳 娜娜\r\n李四'],
])('%j has the lines %j', (typed, lines) => expect(toRosterText(typed)).toBe(lines))
