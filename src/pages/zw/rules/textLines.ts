/** The service puts one paragraph, or one item of a list, on each line. */
export const textLines = (text?: string | null): string[] =>
  (text ?? '')
    .split('\n')
    .map((line) => line.trim())
    .filter(Boolean)
