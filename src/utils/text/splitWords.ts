/** The words of a text, however the teacher has kept them apart: by blanks, lines or commas. */
export const splitWords = (text: string): string[] => text.split(/[\s、，,]+/).filter(Boolean)

/** The same words as the service tells them apart: by single blanks. */
export const tidyWords = (text: string): string => splitWords(text).join(' ')
