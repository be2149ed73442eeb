import { expect, it } from 'vitest'
import type { ClassRecord } from '@/api/classes/classes'
import { findNewClass } from './newClass'

const classOf = (id: string, name = '') => ({ id, name }) as ClassRecord
const before = [classOf('1', '火箭班'), classOf('2')]

it.each([
  [{ id: 4, name: '火箭班' }, '4'],
  [{ id: '9', name: '向日葵班' }, '3'],
  // The name of an older class says nothing.
  [{ name: '火箭班' }, '4'],
  [{ name: '三年级1班' }, '3'],
])('finds the class %j', (created, id) => {
  const after = [classOf('3', '向日葵班'), ...before, classOf('4', '火箭班')]
  expect(findNewClass(after, before, created)?.id).toBe(id)
  expect(findNewClass(before, before, { name: created.name })).toBeUndefined()
})
