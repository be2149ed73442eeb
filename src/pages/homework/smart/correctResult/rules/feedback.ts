import type { OverallFeedback } from '@/api/smartGrading/smartWorks'

const textOf = (value: unknown) => String(value ?? '').trim()

/** Without the blanks around its texts, and without empty weaknesses. */
export function trimFeedback(feedback: Partial<OverallFeedback>): OverallFeedback {
  const weaknesses = Array.isArray(feedback.weaknesses) ? feedback.weaknesses : []
  return {
    content: textOf(feedback.content),
    weaknesses: weaknesses
      .map((item) => ({ title: textOf(item?.title), description: textOf(item?.description) }))
      .filter(({ title, description }) => title || description),
    suggestion: textOf(feedback.suggestion),
  }
}

/** The service sends a record, its JSON text, or just what it has to say. */
export function readFeedback(value: unknown): OverallFeedback {
  let feedback = value
  if (typeof value === 'string') {
    try {
      feedback = JSON.parse(value)
    } catch {
      feedback = { content: value }
    }
  }
  const isRecord = typeof feedback === 'object' && feedback !== null && !Array.isArray(feedback)
  return trimFeedback(isRecord ? (feedback as Partial<OverallFeedback>) : {})
}

export const isBlank = ({ content, weaknesses, suggestion }: OverallFeedback) =>
  !content && !weaknesses.length && !suggestion
