/*
 * Checks the blanks that a tap or an edit leaves in a passage when pinyin is shown, including what
 * happens when the service fails or answers late. A run is asked for as a whole first, and its
 * characters one by one if that gives no usable reply. The tests change the passage in place and
 * read its marks afterwards.
 */
import { expect, it } from 'vitest'
import { effectScope, reactive } from 'vue'
import type { Passage } from '@/api/words/wordQuestions'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { useBlanks } from './useBlanks'
import { newPassageQuestion } from './usePassageSheet'

/**
 * The scope stands in for the component that `useBlanks` would otherwise run in. The tests share
 * this one instance, so each waits for its request to end before the next begins.
 */
const { tap, correct } = effectScope().run(useBlanks)!
const config = { ...newPassageQuestion().config, showPy: true }
const passageOf = (text: string, textMark: Passage['textMark'] = []): Passage =>
  reactive({ title: '', titleMark: [], text, textMark })

/** A service that knows three characters, and loses the connection over any other. */
function stubPinyin(beforeReply?: () => void) {
  const syllables: Record<string, string> = { 明: 'míng', 月: 'yuè', 星: 'xīng' }
  return stubService(({ body }) => {
    const { wordText } = body as { wordText: string }
    beforeReply?.()
    // A whole run such as 明月光 isn't among the keys either, so its request fails and the characters
    // are asked for singly.
    if (!syllables[wordText]) throw new Error('offline')
    return { code: 200, data: [{ word: wordText, pinyin: syllables[wordText] }] }
  })
}

it('hides a run with its pinyin, except for a character that has none', async () => {
  stubPinyin()
  const passage = passageOf('明月光，明')
  await tap(passage, 1, config)
  expect(passage.textMark).toEqual([
    { start: 0, end: 1, text: '明', pinyin: 'míng' },
    { start: 1, end: 2, text: '月', pinyin: 'yuè' },
  ])
  // The loading message has to go even though the request for 光 failed.
  expect(dialogs.loading).toBeUndefined()
})

it('asks how a character is read where it stands', async () => {
  const calls = stubService(() => ({ code: 200, data: [{ pinyin: 'wǒ zhǎng dà le' }] }))
  const passage = passageOf('看，我长大了。')
  // Type 0 hides just the tapped character, yet the run around it is sent. The run begins at 2, so
  // position 3 takes the syllable at index 1, zhǎng, and position 5 the one at index 3, le.
  await tap(passage, 3, { ...config, type: 0 })
  await tap(passage, 5, { ...config, type: 0 })
  expect(passage.textMark).toEqual([
    { start: 3, end: 4, text: '长', pinyin: 'zhǎng' },
    { start: 5, end: 6, text: '了', pinyin: 'le' },
  ])
  expect(calls.map(({ body }) => body)).toEqual(Array(2).fill({ wordText: '我长大了' }))
})

it('hides nothing when another character stands there by the time the pinyin arrives', async () => {
  const passage = passageOf('明月')
  // The text changes while the request is under way: 看 now stands at 0 and 明 at 1, so neither
  // blank matches its character any more.
  stubPinyin(() => (passage.text = '看明月'))
  await tap(passage, 0, config)
  expect(passage.textMark).toEqual([])
})

it('gives a blank that was typed over its new character and pinyin', async () => {
  const calls = stubPinyin()
  const passage = passageOf('星光月', [
    { start: 0, end: 1, text: '明', pinyin: 'míng' },
    { start: 1, end: 2, text: '亮', pinyin: 'liàng' },
    { start: 2, end: 3, text: '月', pinyin: 'yuè' },
  ])
  // 光 can't be looked up, so it loses the liàng of the old character instead of keeping a wrong
  // reading. 月 still matches its mark and isn't asked for, which makes two requests.
  await correct([passage])
  expect(passage.textMark).toEqual([
    { start: 0, end: 1, text: '星', pinyin: 'xīng' },
    { start: 1, end: 2, text: '光' },
    { start: 2, end: 3, text: '月', pinyin: 'yuè' },
  ])
  expect(calls).toHaveLength(2)
})
