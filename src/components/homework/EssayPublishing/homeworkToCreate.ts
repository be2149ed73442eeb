import type { NewEssayHomework } from '@/api/homework/essayHomework'
import type { EssayLanguage, GradingStandard } from '@/api/questions/questions'
import { StandardType } from '@/api/questions/standardType'

type Standard = Pick<NewEssayHomework['homeworkInfo'], 'questionInfo' | 'name' | 'subject'>

/**
 * What a homework takes from its grading standard. The general standard carries the homework's name,
 * and no question unless there is a full score.
 */
export function homeworkToCreate(
  standard: GradingStandard,
  name: string,
  subject: EssayLanguage,
): Standard {
  if (standard.type !== StandardType.general) return { questionInfo: standard }
  const general = { style: 'Other', wordNum: null, wordNumMax: null, subject }
  return { name, subject, questionInfo: standard.score ? { ...standard, ...general } : null }
}
