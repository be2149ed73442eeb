/**
 * Cuts a text at its blank lines. The first line of each piece is its name; a piece of one line has
 * none.
 */
export const cutPassages = (text: string): Array<{ name: string; content: string }> =>
  text.split(/\n\s*\n/).map((piece) => {
    const nameEnd = piece.indexOf('\n')
    return nameEnd < 0
      ? { name: '', content: piece.trim() }
      : { name: piece.slice(0, nameEnd).trim(), content: piece.slice(nameEnd).trim() }
  })
