import { shallowRef } from 'vue'
import type { Answers } from '@/api/answerCards/answerSheets'
import { correctedAnswers } from '@/pages/agent/answer-sheet/answers'
import type { ScannedCard } from '@/pages/agent/answer-sheet/scannedCards'
import { useBusy } from '@/utils/page/useBusy'

/** The answers of one card while the teacher corrects what was recognised. */
export function useCorrection(correct: (card: ScannedCard, answers: Answers) => Promise<unknown>) {
  /** Keeps its card, though the pupil may get another one meanwhile. */
  const draft = shallowRef<{ card: ScannedCard; answers: Answers }>()
  const { busy: isSaving, run } = useBusy()

  const cancelCorrection = () => (draft.value = undefined)

  /** A single answer is sooner corrected again than asked about. */
  function isWorthAsking() {
    if (!draft.value) return false
    const { card, answers } = draft.value
    return Object.keys(correctedAnswers(card.answers, answers)).length > 1
  }

  const saveCorrection = () =>
    run(async () => {
      const saved = draft.value
      if (!saved) return
      await correct(saved.card, saved.answers)
      cancelCorrection()
    }, '修正保存失败，请重试')

  return { draft, isSaving, isWorthAsking, cancelCorrection, saveCorrection }
}
