/*
 * Walks the fallbacks in order: known key, default name, given name, and Zw's name for an empty
 * one.
 */
import { expect, it } from 'vitest'
import { getHomeworkTypeName } from './homeworkTypeName'

it('names every kind of work', () => {
  const names = [['Dictation'], ['New'], ['New', '新作业'], ['New', '']] as const
  expect(names.map(([key, fallback]) => getHomeworkTypeName(key, fallback))).toEqual([
    '词语听写',
    '普通作业',
    '新作业',
    '作文作业',
  ])
})
