// @vitest-environment node
import { expect, it } from 'vitest'
import { readRoster } from './readRoster'

// A number must contain a digit, so "欧阳 明" stays one name; blank lines yield no pupil.
it.each([
  ['张三 001\n李四\n', ['张三|001', '李四|']],
  ['Anna Smith 7\n欧阳 明 A-12', ['Anna Smith|7', '欧阳 明|A-12']],
  [' \n　\t', []],
])('reads the pupils from %j', (text, pupils) => {
  expect(readRoster(text).map(({ name, studentNo }) => `${name}|${studentNo}`)).toEqual(pupils)
})
