/** The words of a dictation: its text is stored as it was typed, with any number of blanks. */
export const splitWords = (text: string): string[] => text.split(' ').filter((word) => word.trim())
