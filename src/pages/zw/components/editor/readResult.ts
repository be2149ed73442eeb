import type { CorrectResult } from '@/api/essays/essayResult'
import { getEssay } from '@/api/essays/essays'

/** An essay's result as it stands now: the page that opened the editor may have an older one. */
export async function readResult(essayId: string): Promise<CorrectResult> {
  const { correctResult } = await getEssay(essayId)
  if (!correctResult) throw { msg: '这篇作文还没有批改结果' }
  return correctResult
}

/** The service refuses some changes with an empty answer instead of a failure. */
export function checkSaved(answer: unknown) {
  if (!answer) throw { msg: '保存失败' }
}
