// @vitest-environment node
import { expect, it } from 'vitest'
import type { TextbookLesson, TextbookPassage, TextbookUnit } from '@/api/words/textbooks'
import type { Lesson } from '@/api/words/wordQuestions'
import { startTestService } from '@service/testing'

const { call } = await startTestService()
const book = { schoolSystem: '六三制', grade: '三年级', volume: '上册' }

const textbook = async <Reply>(path: string, body: object) =>
  (await call('POST', `/user/zc/textbook/${path}`, body)).data as Reply

/**
 * Flattens the units into their texts, keeping the order of the book.
 */
async function textsOf(chosen: object): Promise<TextbookLesson[]> {
  const units = await textbook<TextbookUnit[]>('unitList', chosen)
  return units.flatMap(({ textList }) => textList)
}
const wordsIn = (lessons: Lesson[]) => lessons.flatMap(({ wordList }) => wordList)

it.each([
  { grade: '三年级', wordTypes: [1, 3] },
  { grade: '七年级', wordTypes: [4] },
])('$grade: the counts are those of the words that it sends', async ({ grade, wordTypes }) => {
  // Stands in the order of the word type codes, which start at 1: type 3 reads index 2, ciyuCount.
  // Changing the order would compare the wrong tables.
  const counts = ['knowWordCount', 'newWordCount', 'ciyuCount', 'readAndWriteCount'] as const
  const texts = await textsOf({ ...book, grade })
  expect(texts.length).toBeGreaterThan(1)
  for (const text of texts) {
    // With selectType 0 all words are sent and selectNum has no effect, so the full count is
    // expected even above 20.
    const request = { textIds: [text.id], wordTypes, selectType: 0, selectNum: 20 }
    const [lesson] = await textbook<Lesson[]>('textWords', request)
    expect(lesson.textName).toBe(text.textName)
    const total = wordTypes.reduce((sum, type) => sum + text[counts[type - 1]], 0)
    expect(lesson.wordList).toHaveLength(total)
  }
})

it('draws different words at random, with the pinyin of each character', async () => {
  const textIds = (await textsOf(book)).map(({ id }) => id)
  const request = { textIds, wordTypes: [1, 2, 3], selectType: 1 }
  const draw = async (selectNum: number) =>
    wordsIn(await textbook('textWords', { ...request, selectNum }))

  const drawn = await draw(12)
  expect(new Set(drawn.map(({ word }) => word)).size).toBe(12)
  // Words come back in the order of the texts, not of the draw, so two draws are equal only if
  // they picked the same words.
  expect(drawn).not.toEqual(await draw(12))
  // Asking for more words than there are returns all of them, which makes sure that the word
  // looked for below is included.
  const all = await draw(9999)
  expect(all.find(({ word }) => word === '朗读')).toEqual({
    word: '朗读',
    pinyin: 'lǎng dú',
    charList: ['朗', '读'].map((char) => ({ char, isShow: false })),
    pinyinList: ['lǎng', 'dú'].map((char) => ({ char, isShow: false })),
  })
})

it('marks what pupils learn by heart', async () => {
  const passages = await textbook<TextbookPassage[]>('textList', book)
  const marked = passages.filter(({ textMark }) => textMark)
  expect(marked.length).toBeGreaterThan(0)
  // Texts without such parts must lack the field altogether, so some but not all passages may have
  // it.
  expect(marked.length).toBeLessThan(passages.length)
  for (const { content, textMark } of marked) {
    // The end is exclusive, as slice expects.
    for (const { start, end, text } of textMark!) expect(content.slice(start, end)).toBe(text)
  }
})
