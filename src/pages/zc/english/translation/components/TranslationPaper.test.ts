import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { measurePage } from '@/pages/zc/components/sheet/pageInfo'
import { newTranslation } from '@/pages/zc/english/translation/newTranslation'
import TranslationPaper from './TranslationPaper.vue'

const apple = { word: 'apple', wordClass: 'n.', phonetic: '/ˈæpl/', chinese: '苹果', index: 1 }

it.each([
  ['英文', { showEng: true, showCh: false }, 'apple', '苹果'],
  ['中文', {}, '苹果', 'apple'],
])('answers what is given in %s', (_, shown, given, answer) => {
  const config = { ...newTranslation().config, ...shown }
  const props = { halves: [[apple], []], index: 0, pageInfo: measurePage(375), config }
  const cellsOf = (isAnswer: boolean) =>
    mount(TranslationPaper, { props: { ...props, isAnswer } })
      .findAll('.row .cell')
      .map((cell) => cell.text())
  expect(cellsOf(false)).toEqual(['1', given, ''])
  expect(cellsOf(true)).toEqual([
    '1',
    expect.stringContaining(given),
    expect.stringContaining(answer),
  ])
})
