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

/** A letter, proposal or speech by its parts: each is one line, the body whatever is left. */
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

/** Those that hold something. */
export const writtenParts = (structured: StructuredText) => order.filter((part) => structured[part])
