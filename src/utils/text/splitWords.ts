/** The words of a dictation. Only blanks and lines separate them: "三人行，必有我师" is one. */
export const splitWords = (text: string): string[] => text.split(/[ \n]+/).filter(Boolean)

/** Typed words as the service takes them: many teachers write one a line. */
export const linesToBlanks = (text: string) => text.replaceAll('\n', ' ')
