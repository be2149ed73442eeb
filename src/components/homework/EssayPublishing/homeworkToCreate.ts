import type { NewEssayHomework } from '@/api/homework/essayHomework'
import type { EssayLanguage, GradingStandard } from '@/api/questions/questions'
import { StandardType } from '@/api/questions/standardType'
import { generalStandard } from '@/components/questions/standard'

type Standard = Pick<NewEssayHomework['homeworkInfo'], 'questionInfo' | 'name' | 'subject'>

/**
 * What a homework takes from its grading standard. The general standard carries the homework's name,
 * and no question unless there is a full score. Nothing else of it counts: it may have texts left of a
 * question that the teacher has chosen before, or the grade of her last essays.
 */
export function homeworkToCreate(
  standard: GradingStandard,
  name: string,
  subject: EssayLanguage,
): Standard {
  if (standard.type !== StandardType.general) return { questionInfo: standard }
  const { score } = standard
  const question = { ...generalStandard(), score, subject, wordNum: null }
  return { name, subject, questionInfo: score ? question : null }
}
