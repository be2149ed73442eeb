import type { StructuredText } from '@/api/essays/essayResult'

export type Part = keyof StructuredText

const order: Part[] = [
  'title',
  'salutation',
  'greeting',
  'body',
  'blessingStart',
  'blessing',
  'closing',
  'signature',
  'date',
]

/** Splits a letter, proposal or speech: each part is one line, and the body is the rest. */
export function splitIntoParts(text: string, parts: Part[]): StructuredText {
  const lines = text.split('\n')
  const bodyStart = parts.indexOf('body')
  const bodyEnd = Math.max(bodyStart + 1, lines.length - (parts.length - 1 - bodyStart))
  const found: StructuredText = Object.fromEntries(order.map((part) => [part, null]))
  parts.forEach((part, index) => {
    if (index < bodyStart) found[part] = lines[index] ?? ''
    else if (index > bodyStart) found[part] = lines[bodyEnd + index - bodyStart - 1] ?? ''
    else found.body = lines.slice(bodyStart, bodyEnd).join('\n')
  })
  return found
}

export const joinParts = (structured: StructuredText) =>
  writtenParts(structured)
    .map((part) => structured[part])
    .join('\n')

/** The parts that are not empty. */
export const writtenParts = (structured: StructuredText) => order.filter((part) => structured[part])
