/*
 * Checks the layout of essays and letters on the grid and as prose. Grid rows are read back
 * through `gridText` and by their first cell that isn't blank; prose is compared by text and
 * style.
 */
import { expect, it } from 'vitest'
import type { StructuredText } from '@/api/essays/essayResult'
import {
  gridText,
  layGridEssay,
  layGridLetter,
  layProseEssay,
  layProseLetter,
  type GridEssay,
} from './polishLayout'

const line = (length: number) => '一'.repeat(length)
const paragraphs = (essay: GridEssay) => essay.paragraphs.map(gridText)

// A title may fill 14 cells, two of them indent. In the third case ！ hangs and isn't counted, so 2
// + 11 + 1 makes 14; 13 plain characters make 15 and stay in the text.
it.each<[string, string | undefined, string[]]>([
  ['春天来了\n风', '春天来了', ['风']],
  [`${line(12)}\n风`, line(12), ['风']],
  [`${line(11)}！一\n风`, `${line(11)}！一`, ['风']],
  [`${line(13)}\n风`, undefined, [line(13), '风']],
  ['\n春天\n风', '', ['春天', '风']],
  ['题\n\n春天\\n\\n风\n\n\n雨', '题', ['春天', '风', '雨']],
])('grid of %j: title %j, then %j', (text, title, rest) => {
  const essay = layGridEssay(text)
  expect(essay.title).toBe(title)
  expect(paragraphs(essay)).toEqual(rest)
})

const letter: StructuredText = {
  title: '一封信',
  salutation: '亲爱的妈妈：',
  greeting: '您好！',
  body: '第一段\n\n第二段',
  blessingStart: '祝您',
  blessing: '身体健康！',
  closing: null,
  signature: '小明',
  date: '2026年3月5日',
}

it('lays out a letter by its parts', () => {
  const essay = layGridLetter(letter)
  expect(essay.title).toBe('一封信')
  const indents = essay.paragraphs.map(([row]) =>
    row.findIndex(({ content }) => content.trim() !== ''),
  )
  // Signature and date are padded on the left to 13 characters: 小明 gets 11 blanks, the nine
  // characters of the date get 4.
  expect(paragraphs(essay).map((text, index) => [text, indents[index]])).toEqual([
    ['亲爱的妈妈：', 0],
    ['您好！', 2],
    ['第一段', 2],
    ['第二段', 2],
    ['祝您', 2],
    ['身体健康！', 0],
    ['小明', 11],
    ['2026年3月5日', 4],
  ])
  expect(layGridLetter({ body: '' })).toEqual({ title: '', paragraphs: [] })
})

// A signature of 12 characters is padded by one. From 13 on there is no padding, only two blanks
// if the salutation is longer than 13.
it.each([
  [line(12), '老师', 1],
  [line(13), line(13), 0],
  [line(13), line(14), 2],
])('a signature %s after the salutation %s starts %i cells in', (signature, salutation, cells) => {
  const rows = layGridLetter({ salutation, signature }).paragraphs[1]
  expect(rows[0].findIndex(({ content }) => content !== ' ')).toBe(cells)
})

it('lays out English as prose', () => {
  expect(layProseEssay('A\n\nB').map(({ text }) => text)).toEqual(['A', '', 'B'])
  const parts = { ...letter, greeting: '', closing: 'Bye\n\n\nNow' }
  // The empty greeting disappears, while three line breaks in the closing leave an empty paragraph
  // between its lines.
  expect(layProseLetter(parts).map((one) => Object.values(one).join(' '))).toEqual([
    '亲爱的妈妈：',
    '第一段 2.5',
    '第二段 2.5',
    '祝您 2.5',
    '身体健康！',
    'Bye 2.5',
    ' 2.5',
    'Now 2.5',
    '小明 true',
    '2026年3月5日 true',
  ])
})
