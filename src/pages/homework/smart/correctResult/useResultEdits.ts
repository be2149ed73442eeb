import { failureMessage } from '@/api/failure'
import { saveOverallFeedback, saveSmartScore, setExcellent } from '@/api/smartGrading/smartResults'
import type { OverallFeedback } from '@/api/smartGrading/smartWorks'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import type { SmartResult, useSmartResult } from './useSmartResult'

/**
 * What the teacher changes in a result. A reply may come when she is at another pupil already: it
 * then changes nothing there, and says whom it is about.
 */
export function useResultEdits({
  work,
  load,
  neighbours,
  changed,
  nameOf,
  isExcellent,
}: ReturnType<typeof useSmartResult>) {
  const { opener, isOnTop } = usePage<'pages/homework/smart/correctResult/index'>()

  /** Of each work, as it was loaded or saved here last. */
  const scores = new Map<string, number | string | null | undefined>()
  /** Tells the lists of a changed score. */
  function noteScore(id: string, score?: number | string | null) {
    const isChanged = scores.has(id) && scores.get(id) !== score
    scores.set(id, score)
    if (isChanged && score != null) opener.emit('updateScore', { answerId: id, score })
  }

  function tell(result: SmartResult, text: string) {
    const isShown = result.id === work.value?.id && isOnTop()
    toast(isShown ? text : `${nameOf(result)}：${text}`)
  }

  /** The record may have been loaded anew since the edit began. */
  function change({ id }: SmartResult, parts: Partial<SmartResult['correctResult']>) {
    if (work.value?.id === id) Object.assign(work.value.correctResult, parts)
  }

  /** The works whose excellent mark is being changed. */
  const marking = new Set<string>()

  return {
    /** Loads the result. The web page on top may have changed its score. */
    async load(): Promise<SmartResult> {
      const result = await load()
      noteScore(result.id, result.correctResult.scoring_summary?.score)
      return result
    },

    /** Shows the new score at once. Resolves to whether it was saved. */
    async saveScore(result: SmartResult, score: number | string): Promise<boolean> {
      const before = result.correctResult.scoring_summary
      const show = () => change(result, { scoring_summary: { ...before, score } })
      show()
      try {
        await saveSmartScore(result.id, score)
      } catch (error) {
        change(result, { scoring_summary: before })
        tell(result, failureMessage(error, '保存失败，请稍后重试'))
        return false
      }
      noteScore(result.id, score)
      show()
      changed()
      tell(result, '保存成功')
      return true
    },

    async saveFeedback(result: SmartResult, feedback: OverallFeedback): Promise<void> {
      try {
        await saveOverallFeedback(result.id, feedback)
      } catch (error) {
        tell(result, failureMessage(error, '保存失败，请稍后重试'))
        throw error
      }
      change(result, { overall_feedback: JSON.stringify(feedback) })
      changed()
      tell(result, '保存成功')
    },

    async toggleExcellent(result: SmartResult) {
      if (marking.has(result.id)) return
      marking.add(result.id)
      const target = !isExcellent(result)
      try {
        if (await setExcellent(result.id, target)) {
          const tab = neighbours.value.find(({ id }) => id === result.id)
          if (tab) tab.isExcellent = target
          change(result, { isExcellent: target })
          changed()
          tell(result, target ? '已设为优秀作业' : '已取消优秀作业')
        } else {
          tell(result, target ? '设为优秀作业失败' : '取消优秀作业失败')
        }
      } catch (error) {
        tell(result, failureMessage(error, '设置失败，请稍后重试'))
      } finally {
        marking.delete(result.id)
      }
    },
  }
}

export type ResultEdits = ReturnType<typeof useResultEdits>
