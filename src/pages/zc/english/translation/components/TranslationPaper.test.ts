import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { measurePage } from '@/pages/zc/components/sheet/pageInfo'
import { newTranslation } from '@/pages/zc/english/translation/newTranslation'
import TranslationPaper from './TranslationPaper.vue'

const apple = { word: 'apple', wordClass: 'n.', phonetic: '/ˈæpl/', chinese: '苹果', index: 1 }

it.each([
  ['英文', { showEng: true, showCh: false }, ['序号', '英义', '中文'], 'apple'],
  ['中文', {}, ['序号', '中文', '英义'], '苹果'],
])('has the same columns of answers when %s is given', (_, shown, heads, given) => {
  const config = { ...newTranslation().config, type: 0, ...shown }
  const props = { halves: [[apple]], index: 0, pageInfo: measurePage(375), config }
  const cellsOf = (isAnswer: boolean) =>
    mount(TranslationPaper, { props: { ...props, isAnswer } })
      .findAll('.row .cell')
      .map((cell) => cell.text())
  expect(cellsOf(false)).toEqual([...heads, '1', given, ''])
  expect(cellsOf(true)).toEqual(['序号', '中文', '英义', '1', '苹果n.', 'applen.'])
})
