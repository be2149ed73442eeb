import type { ScoreMode } from '@/api/smartGrading/teacherComments'
import type { Submission } from '@/components/smartGrading/submission'

/** A score of its own: read, without a mark. */
const read = '已阅'

/** How a teacher can mark a work. */
export const scoreModes: Record<ScoreMode, { name: string; title: string; scores: string[] }> = {
  AB_SCORE: { name: 'AB', title: 'AB评分', scores: [read, 'A+', 'A', 'B', 'C', 'D'] },
  QUALITY_SCORE: {
    name: '优良中差',
    title: '优良评分',
    scores: [read, '优', '良好', '中等', '及格', '不及格'],
  },
  NUMERIC_SCORE: { name: '分值', title: '分值', scores: [read, '100', '90', '80', '70', '60'] },
}
const modes = Object.keys(scoreModes) as ScoreMode[]

/** Other words for the same quality. */
const synonyms: Record<string, string> = { 优秀: '优', 良: '良好', 中: '中等', 差: '不及格' }

export interface Mark {
  scoreMode: ScoreMode
  score: string
  /** A number of the teacher's own, and not one of those offered. */
  isTyped: boolean
}

export const newMark = (scoreMode: ScoreMode = 'AB_SCORE'): Mark => ({
  scoreMode,
  score: read,
  isTyped: false,
})

/** What has been typed of a number so far: 85, 85. or 85.5. */
export const numberIn = (typed: string) =>
  /^\d+(\.\d*)?/.exec(typed.replace(/[^\d.]/g, ''))?.[0] ?? ''

/** The mark that a work has, to be changed. Older records don't say of which kind it is. */
export function markOf({ score, scoreMode }: Pick<Submission, 'score' | 'scoreMode'>): Mark {
  const known = synonyms[score] ?? (score.toUpperCase() || read)
  const isOffered = (mode: ScoreMode) => scoreModes[mode].scores.includes(known)
  const mode =
    modes.find((name) => name === scoreMode.toUpperCase()) ??
    modes.find(isOffered) ??
    (/^\d+$/.test(score) ? 'NUMERIC_SCORE' : 'AB_SCORE')
  return {
    scoreMode: mode,
    score: isOffered(mode) ? known : score,
    isTyped: mode === 'NUMERIC_SCORE' && !isOffered(mode),
  }
}
