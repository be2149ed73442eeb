/*
 * Checks how a new class is found by comparing two lists, and what a second try does after the
 * reply to the first was lost. For the latter an array plays the service's classes, and the first
 * try may or may not add to it before it fails.
 */
import { expect, it, vi } from 'vitest'
import type { ClassRecord } from '@/api/classes/classes'
import { stubService } from '@/testSupport'
import { classCreation, findNewClass } from './newClass'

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
  // With no class added and no id given, even the name of an older class finds nothing.
  expect(findNewClass(before, before, { name: created.name })).toBeUndefined()
})

const form = { grade: 'GRADE_3', classNum: '2班', name: '向日葵班' }
it.each([
  { arrived: true, changes: {}, sent: 1, result: '2' },
  {
    arrived: true,
    changes: { name: '火箭班' },
    sent: 1,
    result: '向日葵班已经创建，请到班级列表修改',
  },
  { arrived: false, changes: { name: '火箭班' }, sent: 2, result: undefined },
])('tries again after a lost reply: %j', async ({ arrived, changes, sent, result }) => {
  // Last year's class has the same name.
  const classes = [{ id: '1', ...form }]
  stubService(() => ({ code: 200, data: classes }))
  const create = vi.fn(async () => {
    if (create.mock.calls.length > 1) return undefined
    if (arrived) classes.push({ id: '2', ...form })
    throw new Error('no reply')
  })
  // Both tries must go through the same function, since it remembers the first form and the list
  // loaded before it.
  const createOnce = classCreation()
  await createOnce(form, create).catch(() => {})
  const again = createOnce({ ...form, ...changes }, create)
  // Result and refusal are read alike: the id 2 of the class found, the message, or undefined from
  // the second creation.
  expect(await again.catch(({ msg }) => msg)).toBe(result)
  expect(create).toHaveBeenCalledTimes(sent)
})
