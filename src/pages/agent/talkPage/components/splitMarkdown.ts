import markdownIt from 'markdown-it'

const splitter = markdownIt({ html: false }).disable('inline')

/**
 * The paragraphs, lists and tables of a text, as their sources. `before` is the result for the same
 * text when it was shorter: only its last blocks are read again.
 */
export function splitMarkdown(text: string, before: string[] = []): string[] {
  // What is added belongs to the last block, or makes its unfinished line a part of the one before.
  const final = before.slice(0, -2)
  const length = final.join('').length
  if (text.slice(0, length) !== final.join('')) return splitMarkdown(text)
  return [...final, ...blocksOf(text.slice(length))]
}

function blocksOf(text: string): string[] {
  const lines = text.match(/[^\n]*\n|[^\n]+$/g) ?? []
  const starts = splitter
    .parse(text, {})
    .flatMap(({ level, map }) => (level === 0 && map ? map[0] : []))
  return starts.map((start, index) =>
    lines.slice(index && start, starts[index + 1] ?? lines.length).join(''),
  )
}
