import type { Answers } from '@/api/answerCards/answerSheets'

/** Each letter once, in order: "c,A" is "AC". */
export function normalizeAnswer(answer: string | null | undefined): string {
  const letters = (answer ?? '').toUpperCase().match(/[A-Z]/g)
  return [...new Set(letters)].sort().join('')
}

/** Equal for cards that are answered alike, such as "1:AC,2:B". */
export const answerSignature = (answers: Answers): string =>
  Object.entries(answers)
    .map(([number, answer]) => ({ number, letters: normalizeAnswer(answer) }))
    .filter(({ letters }) => letters)
    .sort((a, b) => Number(a.number) - Number(b.number))
    .map(({ number, letters }) => `${number}:${letters}`)
    .join(',')

/** Those that the teacher has changed; a cleared one is empty. */
export const correctedAnswers = (read: Answers, corrected: Answers): Answers =>
  Object.fromEntries(
    Object.entries(corrected).filter(([number, answer]) => answer !== (read[number] ?? '')),
  )
