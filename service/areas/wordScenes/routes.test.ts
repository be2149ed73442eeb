// @vitest-environment node
import { expect, it } from 'vitest'
import type { GeneratedScene } from '@/api/words/scenes'
import { startTestService } from '@service/testing'

const { call } = await startTestService()

/**
 * Cuts the text at the marks instead of reading each mark's own `text`, so a wrong offset shows
 * up. A scene without marks gives an empty list.
 */
const marked = ({ text, textMark }: GeneratedScene) =>
  (textMark ?? []).map(({ start, end }) => text.slice(start, end))

it('marks each word and verse where it stands in its text', async () => {
  const generate = (path: string, text: string) =>
    call('POST', `/user/zc/question/${path}`, { text, grade: 'GRADE_3' })

  // Five words are one more than there are clauses, so the last uses the first clause again. "春天"
  // appears twice, and each occurrence must have its own mark.
  const words = ['春天', '朗读', '小心翼翼', '手', '春天']
  const { data: scene } = await generate('aiScene/generate/single', words.join(' '))
  expect(marked(scene)).toEqual(words)
  expect(scene.textMark[1].pinyin).toBe('lǎng dú')

  const verses = ['白日依山尽，黄河入海流', '千山鸟飞绝']
  // The line break at the end must not produce a third, empty scene.
  const { data: scenes } = await generate('aiTextScene/generate/ai', `${verses.join('\n')}\n`)
  expect(scenes.map(marked)).toEqual(verses.map((verse) => [verse]))
})
