import type { EssayQuestion } from '@/api/questions/questions'

type Prompt = Partial<Pick<EssayQuestion, 'questionType' | 'isOfficial'>>

const isShort = ({ questionType }: Prompt) =>
  questionType === 'Short_Practice' || questionType === 'Picture_Talk'

/**
 * Whether the teacher chooses among three polished versions: short writing exercises have only one.
 * On the page of a homework, official ones have all three, and so has a prompt without a type.
 */
export function hasPolishTypes(prompt: Prompt, { onHomeworkPage = false } = {}): boolean {
  const isOfficial = Boolean(prompt.isOfficial)
  if (onHomeworkPage) return !isShort(prompt) || isOfficial
  return prompt.questionType ? !isShort(prompt) : isOfficial
}
