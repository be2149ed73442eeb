/*
 * Checks how a polished essay is displayed: as paragraphs or a letter, on squared paper, as a
 * comparison with the source, and with its translated words explained. Each test mounts a
 * component with small data and reads the text of its elements in document order, so the order of
 * the parts is checked as well as their content.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { nextTick, reactive } from 'vue'
import type { CorrectResult, DiffItem } from '@/api/essays/essayResult'
import ZwCell from './ZwCell.vue'
import ZwDiffColumns from './ZwDiffColumns.vue'
import ZwDiffInline from './ZwDiffInline.vue'
import ZwStructureCell from './ZwStructureCell.vue'
import ZwTranslationList from './ZwTranslationList.vue'

/**
 * The base that rows override at the top level only: a row's `require` replaces the whole object,
 * including the word limits.
 */
const result = {
  zwType: 'Chinese',
  require: { style: 'Other', wordNum: 300, wordNumMax: 500 },
  polish: '春天\n一二三四五六七八九十春，风',
  polishWordNum: 420,
  polishStructure: { letter: { salutation: '妈妈：', body: '您好' } },
} as unknown as CorrectResult

// A Chinese letter begins with an empty heading, an English one doesn't. Without a stored
// structure even a letter falls back to the plain text.
it.each([
  [{}, 'polish', ['春天', '一二三四五六七八九十春，风']],
  [{ require: { style: 'Letter' } }, 'letter', ['', '妈妈：', '您好']],
  [
    { require: { style: 'Letter' }, polishStructure: null },
    'polish',
    ['春天', '一二三四五六七八九十春，风'],
  ],
  [{ zwType: 'English', polish: 'A\nB' }, 'polish', ['A', 'B']],
  [{ require: { style: 'Letter' }, zwType: 'English' }, 'letter', ['妈妈：', '您好']],
] as const)('with %o shows %s', (changes, field, paragraphs) => {
  const data = { ...result, ...changes } as CorrectResult
  const cell = mount(ZwCell, { props: { data, field } })
  expect(cell.findAll('h3, p').map((part) => part.text())).toEqual(paragraphs)
})

// Two empty squares indent the paragraph and eleven characters fill the row to 13. The comma then
// hangs as a fourteenth entry, because it may not begin the next row, where 风 is followed by 12
// empty squares.
it('fills every row up to 13 squares, and lets a mark hang', () => {
  const cell = mount(ZwCell, { props: { data: result, field: 'polish' } })
  const rows = cell.findAll('.row').map((row) => row.findAll('span').map((one) => one.text()))
  expect(rows).toEqual([
    ['', '', ...'一二三四五六七八九十春，'],
    ['风', ...Array(12).fill('')],
  ])
})

// The second row's `require` has no limits, so just the polished length is left. English counts in
// 词 instead of 字.
it.each([
  [{}, '要求 300～500 字， 润色后约 420 字'],
  [{ require: { style: 'Other' } }, '润色后约 420 字'],
  [{ zwType: 'English' }, '要求 300～500 词， 润色后约 420 词'],
])('says how long it is, with %o: %s', (changes, line) => {
  const data = { ...result, ...changes } as CorrectResult
  const cell = mount(ZwCell, { props: { data, field: 'polish', isShowWordNum: true } })
  expect(cell.findAll('p').map((part) => part.text())).toContain(line)
})

// The prop remains the same object, so a copy taken at setup would go on showing the old
// signature.
it('follows a letter that is edited in place', async () => {
  const letter = reactive({ body: '您好', signature: '小明' })
  const cell = mount(ZwStructureCell, { props: { data: letter, isZwType: 'Chinese' } })
  letter.signature = '小红'
  await nextTick()
  expect(cell.findAll('p').map((part) => part.text())).toEqual(['您好', '小红'])
})

/**
 * One run of each type; an inserted or deleted one has an empty text on the side where it is
 * absent.
 */
const runs: DiffItem[] = [
  { type: 'EQUAL', source: 'A', target: 'A' },
  { type: 'CHANGE', source: 'B', target: 'C' },
  { type: 'INSERT', source: '', target: 'D' },
  { type: 'DELETE', source: 'E', target: '' },
]

// Inline, a change shows just its new text, so B appears nowhere. Side by side, each column leaves
// out runs that are empty on its side: D is missing from the source and E from the target.
it('compares two texts, in one and side by side', () => {
  const inline = mount(ZwDiffInline, { props: { data: runs } })
  const pieces = [...inline.element.children].map((piece) => piece.tagName + piece.textContent)
  expect(pieces).toEqual(['SPANA', 'INSC', 'INSD', 'DELE'])
  const columns = mount(ZwDiffColumns, { props: { data: runs } })
  const texts = (selector: string) => columns.findAll(selector).map((piece) => piece.text())
  expect([texts('.source span'), texts('.source .changed')]).toEqual([
    ['A', 'B', 'E'],
    ['B', 'E'],
  ])
  expect([texts('.target span'), texts('.target .changed')]).toEqual([
    ['A', 'C', 'D'],
    ['C', 'D'],
  ])
})

it('explains the words of a translated essay', async () => {
  // The lemma of the first word differs from it, while that of the second differs only in its
  // capital and is not worth showing.
  const vocabularyList = [
    { word: 'Leaves', lemma: 'leaf', pos: 'n.', meaning: '树叶' },
    { word: 'Fall', lemma: 'fall' },
  ]
  const list = [{ en: 'Leaves fall.', zh: '叶落。', paragraphIndex: 0, vocabularyList }]
  const view = mount(ZwTranslationList, { props: { list }, attachTo: document.body })
  const [leaves, fall] = view.findAll('.word')
  await leaves.trigger('click')
  expect(view.get('[role=dialog]').text()).toMatch(/Leaves.*原形：leaf.*n\. 树叶/s)
  await fall.trigger('click')
  // Queried again after the second click, since the explanation now belongs to the other word.
  expect(view.get('[role=dialog]').text()).not.toContain('原形')
  expect(view.get('.fold').text()).toContain('2个')
})
