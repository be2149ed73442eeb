import type { CorrectConfig, CorrectResult } from '@/api/essays/essayResult'
import type { GradedEssay } from '@/api/essays/essays'
import { guideTabs } from './writingGuide'

/** None is no score, but 0 is one. */
export const isScored = ({ userScore }: CorrectResult) => typeof userScore === 'number'

/** Which parts of the result there is something to show of. */
export function resultSections({ answer, correctResult: result }: GradedEssay) {
  const options = answer.require?.correctConfig ?? {}
  return {
    checks: Boolean(result.detectList?.length),
    // The styles hold the comment that is chosen: without any there is nothing to show.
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

/** With neither option in force there is no reason to hide what the service has sent. */
const wantsComparison = ({ polish, compare }: CorrectConfig) => Boolean(compare || !polish)

/** The score stands at the detailed comment when there is no overall one; nobody gets 0 there. */
export const hasScoreAtDetails = ({ overallComment, userScore, score }: CorrectResult) =>
  Boolean(!overallComment && userScore && score)
