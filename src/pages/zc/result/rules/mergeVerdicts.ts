import type { ZcCorrectResult } from '@/api/words/wordResults'
import { isSame } from '@/utils/mergeEdits'

/** The sheet as it is now, with the verdicts that the teacher has changed. Its words have no names. */
export function mergeVerdicts(
  opened: ZcCorrectResult,
  edited: ZcCorrectResult,
  current: ZcCorrectResult,
): ZcCorrectResult {
  const wordsIn = ({ correctResult }: ZcCorrectResult) => correctResult.userWordList ?? []
  const userWordList = wordsIn(current).map((words, page) =>
    words.map((word, index) => {
      const [before, hers] = [opened, edited].map((sheet) => wordsIn(sheet)[page]?.[index])
      // It may have been graded again, with other words.
      return hers?.word === word.word && !isSame(hers, before) ? hers : word
    }),
  )
  return { ...current, correctResult: { ...current.correctResult, userWordList } }
}
