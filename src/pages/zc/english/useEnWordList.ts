import { computed, reactive, ref, type Ref } from 'vue'
import type { EnWordItem } from '@/api/words/wordQuestions'
import { shuffled } from '@/utils/lists/shuffled'

export const wordOrders = ['原始排序', '随机排序', '首字母排序', '去重合并'] as const

export const selectedCopy = (word: EnWordItem): EnWordItem => ({ ...word, isSelected: true })

const distinct = (words: EnWordItem[]) =>
  new Set(words.map((word) => JSON.stringify(selectedCopy(word))))

export type EnWordList = ReturnType<typeof useEnWordList>

/** The words of a question while the teacher edits them. Only the selected ones are used. */
export function useEnWordList(wordList: Ref<EnWordItem[]> = ref([])) {
  /** What "原始排序" brings back: the words that the list began with. */
  const originWordList: EnWordItem[] = []

  const selected = computed(() => wordList.value.filter(({ isSelected }) => isSelected))
  const areAllSelected = computed(
    () => wordList.value.length > 0 && selected.value.length === wordList.value.length,
  )

  const beginWith = (words: EnWordItem[]) => originWordList.push(...words.map(selectedCopy))

  function add(words: EnWordItem[]) {
    if (!wordList.value.length) beginWith(words)
    wordList.value.push(...words.map(selectedCopy))
  }

  function toggleAll() {
    const isSelected = !areAllSelected.value
    for (const word of wordList.value) word.isSelected = isSelected
  }

  /** A second tap finds the word no more, and changes nothing. */
  const remove = (word: EnWordItem) =>
    void (wordList.value = wordList.value.filter((other) => other !== word))
  const replace = (word: EnWordItem, corrected: EnWordItem) =>
    void (wordList.value = wordList.value.map((other) => (other === word ? corrected : other)))

  const sorts: Array<(words: EnWordItem[]) => EnWordItem[]> = [
    () => originWordList.map(selectedCopy),
    shuffled,
    (words) => [...words].sort((a, b) => a.word.localeCompare(b.word, 'en')),
    (words) => {
      const texts = words.map(({ word }) => word)
      return words.filter(({ word }, index) => texts.indexOf(word) === index)
    },
  ]
  /** Whether "原始排序" would also undo what was added, corrected or deleted since. */
  function hasOtherWords() {
    const [words, origin] = [distinct(wordList.value), distinct(originWordList)]
    return words.size !== origin.size || [...words].some((word) => !origin.has(word))
  }

  const arrange = (order: number) => (wordList.value = sorts[order](wordList.value))

  return reactive({
    wordList,
    selected,
    areAllSelected,
    beginWith,
    add,
    toggleAll,
    remove,
    replace,
    hasOtherWords,
    arrange,
  })
}
