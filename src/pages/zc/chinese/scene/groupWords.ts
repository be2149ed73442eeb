/** Cuts words into groups of `size`; 0 keeps them together, as they are. */
export function groupWords(text: string, size: number): string[] {
  if (!size) return [text]
  const words = text.split(' ')
  const groups: string[] = []
  for (let start = 0; start < words.length; start += size) {
    groups.push(words.slice(start, start + size).join(' '))
  }
  return groups
}
