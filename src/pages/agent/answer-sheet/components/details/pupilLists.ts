import type { ScannedCard } from '@/pages/agent/answer-sheet/scannedCards'
import { scanRecordKey, type ScanRosterEntry } from '@/pages/agent/answer-sheet/roster'

/** The cards of a class, the pupils who have none yet, and how many pupils there are. */
export function pupilsInView(cards: ScannedCard[], roster: ScanRosterEntry[], classId?: string) {
  const classOf = (card: ScannedCard) =>
    card.classId || roster.find(({ studentNo }) => studentNo === card.studentNo)?.classId
  const isInView = (id?: string) => !classId || id === classId
  const scanned = cards.filter((card) => card.studentNo && isInView(classOf(card)))
  const pupils = roster.filter((pupil) => isInView(pupil.classId))
  const keys = new Set(scanned.map(({ key }) => key))
  const missing = pupils.filter((pupil) => !keys.has(scanRecordKey(pupil)))
  return { scanned, missing, size: pupils.length }
}

/** Equal scores stay as they are. */
export const byScore = (cards: ScannedCard[]): ScannedCard[] =>
  [...cards].sort((a, b) => (b.score ?? 0) - (a.score ?? 0))

/** In points, whatever the full score is. */
export function scoreColor(score = 0): string {
  if (score >= 90) return 'var(--green)'
  return score >= 60 ? 'var(--blue)' : 'var(--red)'
}
