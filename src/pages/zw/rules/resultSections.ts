import type { CorrectResult } from '@/api/essays/essayResult'
import type { GradedEssay } from '@/api/essays/essays'
import type { CorrectConfig } from '@/api/preferences/correctConfig'
import { guideTabs } from './writingGuide'

/** A score of 0 counts as scored. */
export const isScored = ({ userScore }: CorrectResult) => userScore != null

/** Which sections of the result have content. */
export function resultSections({ answer, correctResult: result }: GradedEssay) {
  const options = answer.require?.correctConfig ?? {}
  return {
    checks: Boolean(result.detectList?.length),
    // The comment is shown through its styles, so an empty list of styles hides it.
    overallComment: Boolean(
      result.overallComment && (!result.multiComment || result.multiComment.itemList?.length),
    ),
    detailedComment: Boolean(result.comment),
    practice: Boolean(result.practice?.length),
    outline: Boolean(result.writingIdeaImg),
    comparison: Boolean(result.polishDiffList?.length) && wantsComparison(options),
    guide: guideTabs.some(({ key }) => result.require?.[key]),
  }
}

/** The comparison is hidden only when polishing is on and comparing is off. */
const wantsComparison = ({ polish, compare }: CorrectConfig) => Boolean(compare || !polish)

/** Without an overall comment the score is shown at the detailed one, unless it is 0. */
export const hasScoreAtDetails = ({ overallComment, userScore, score }: CorrectResult) =>
  Boolean(!overallComment && userScore && score)
