/*
 * Clones a reactive object that has a shared array and a cycle.
 */
import { expect, it } from 'vitest'
import { isReactive, reactive } from 'vue'
import { deepClone } from './deepClone'

it('copies what a page shows, without its proxies, its shared parts once', () => {
  interface Lesson {
    words: string[]
    sameWords: string[]
    next?: Lesson
  }
  const words = ['春天']
  const lesson: Lesson = reactive({ words, sameWords: words })
  lesson.next = lesson

  const copy = deepClone(lesson)
  copy.words.push('燕子')
  expect(lesson.words).toEqual(['春天'])
  // Both names still lead to one array, so the word pushed through `words` shows here.
  expect(copy.sameWords).toEqual(['春天', '燕子'])
  expect(copy.next).toBe(copy)
  expect([isReactive(copy), isReactive(copy.words)]).toEqual([false, false])
})
