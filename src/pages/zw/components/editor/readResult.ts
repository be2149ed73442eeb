import type { CorrectResult } from '@/api/essays/essayResult'
import { getEssay, type EssayRecord } from '@/api/essays/essays'

/** Loads an essay's current result, because the opener's copy may be outdated. */
export const readResult = async (essayId: string) => resultOf(await getEssay(essayId))

export function resultOf({ correctResult }: EssayRecord): CorrectResult {
  if (!correctResult) throw { msg: '这篇作文还没有批改结果' }
  return correctResult
}

/** The service rejects some changes with empty `data` instead of an error code. */
export function checkSaved(answer: unknown) {
  if (!answer) throw { msg: '保存失败' }
}
