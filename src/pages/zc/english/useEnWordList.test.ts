import { expect, it } from 'vitest'
import { useEnWordList, wordOrders } from './useEnWordList'

const entry = (word: string) => ({ word, wordClass: '', phonetic: '', chinese: '' })

function startWith(...words: string[]) {
  const list = useEnWordList()
  list.add(words.map(entry))
  return {
    list,
    texts: () => list.wordList.map(({ word }) => word),
    sort: (order: (typeof wordOrders)[number]) => list.arrange(wordOrders.indexOf(order)),
  }
}

it('brings back the words that it began with', () => {
  const { list, sort, texts } = startWith('pear', 'apple', 'fig')
  list.remove(list.wordList[0])
  list.replace(list.wordList[0], entry('apples'))
  list.add([entry('plum')])
  sort('原始排序')
  expect(texts()).toEqual(['pear', 'apple', 'fig'])

  texts().forEach(() => list.remove(list.wordList[0]))
  list.add([entry('plum')])
  sort('原始排序')
  expect(texts()).toEqual(['pear', 'apple', 'fig', 'plum'])
})

type Words = ReturnType<typeof startWith>
it.each<[string, (words: Words) => unknown, boolean]>([
  ['another order', ({ sort }) => sort('首字母排序'), false],
  ['merged words', ({ sort }) => sort('去重合并'), false],
  ['a word left out', ({ list }) => (list.wordList[0].isSelected = false), false],
  ['an added word', ({ list }) => list.add([entry('plum')]), true],
  ['a corrected word', ({ list }) => list.replace(list.wordList[0], entry('pears')), true],
  ['a deleted word', ({ list }) => list.remove(list.wordList[0]), true],
])('%s counts as another list only where words would be lost', (_, change, isOther) => {
  const words = startWith('pear', 'apple', 'apple')
  change(words)
  expect(words.list.hasOtherWords()).toBe(isOther)
})

it('changes one word only, even at a second tap', () => {
  const { list, texts } = startWith('pear', 'apple', 'fig')
  const [pear] = list.wordList
  list.replace(pear, entry('pears'))
  list.replace(pear, entry('pears'))
  list.remove(pear)
  expect(texts()).toEqual(['pears', 'apple', 'fig'])
})

it('sorts as a dictionary does, and merges only equal words', () => {
  const { sort, texts } = startWith('pear', 'Zoo', 'apple', 'Apple', 'apple')
  sort('去重合并')
  expect(texts()).toEqual(['pear', 'Zoo', 'apple', 'Apple'])
  sort('首字母排序')
  expect(texts()).toEqual(['apple', 'Apple', 'pear', 'Zoo'])
})

it('selects all words, or none when all were selected', () => {
  const { list } = startWith('pear', 'apple')
  list.wordList[0].isSelected = false
  expect(list.selected.map(({ word }) => word)).toEqual(['apple'])
  list.toggleAll()
  expect(list.selected).toHaveLength(2)
  list.toggleAll()
  expect(list.selected).toEqual([])
})
