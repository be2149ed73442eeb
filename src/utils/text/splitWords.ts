import { mergeEdits } from '@/utils/mergeEdits'

/** The words of a stored text. Only blanks separate them: "三人行，必有我师" is one. */
export const storedWords = (text: string): string[] => text.split(/\s+/).filter(Boolean)

/**
 * The words of a text that the teacher types, however she has kept them apart: by blanks, lines or
 * commas. Those that came from a question or a textbook stay whole.
 */
export const splitWords = (text: string, whole: string[] = []): string[] =>
  storedWords(text).flatMap((word) =>
    whole.includes(word) ? word : word.split(/[、，,]+/).filter(Boolean),
  )

/** The same words as the service tells them apart: by single blanks. */
export const tidyWords = (text: string, whole?: string[]): string =>
  splitWords(text, whole).join(' ')

/** See `mergeEdits`: each word is an entry, and only what both have changed loses its blanks or lines. */
export function mergeWords(
  separator: ' ' | '\n',
  ...[opened, edited, current]: [opened: string, edited: string, current: string]
): string {
  if (edited === opened || current === opened) return mergeEdits(opened, edited, current)
  const wordsOf = (text: string) => (separator === ' ' ? storedWords(text) : text.split(separator))
  return mergeEdits(wordsOf(opened), wordsOf(edited), wordsOf(current)).join(separator)
}
