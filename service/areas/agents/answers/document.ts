/*
 * Turns Markdown into document parts, and those parts into plain text. One pass over the flat
 * token stream remembers the open heading, lists and table, so that each inline token's text lands
 * in the right part. The clipboard text is built from the same parts, so both read the Markdown
 * alike.
 */
import markdownIt from 'markdown-it'
import cjkFriendly from 'markdown-it-cjk-friendly'
import type { ReportPart } from '@service/core/documents'

/**
 * With html off, a <br> in a table cell arrives as text, which is why plainText turns it into a
 * line break.
 */
const markdown = markdownIt({ html: false }).use(cjkFriendly)

type Token = ReturnType<typeof markdown.parse>[number]

/** The parts of a Word document with this text. */
export function reportParts(text: string): ReportPart[] {
  const parts: ReportPart[] = []
  // One entry for each open list, innermost last: the next number, or undefined for bullets.
  const numbers: Array<number | undefined> = []
  let rows: string[][] | undefined
  let isHeading = false
  let mark = ''

  for (const token of markdown.parse(text, {})) {
    if (token.type === 'heading_open') isHeading = true
    if (token.type === 'heading_close') isHeading = false
    if (token.type === 'bullet_list_open') numbers.push(undefined)
    if (token.type === 'ordered_list_open') numbers.push(Number(token.attrGet('start') ?? 1))
    if (/_list_close$/.test(token.type)) numbers.pop()
    if (token.type === 'list_item_open') {
      // Takes the list's number and puts back the next: a list that starts at 3 gives “3. ”, then
      // “4. ”.
      const number = numbers.pop()
      mark = number === undefined ? '• ' : `${number}. `
      numbers.push(number === undefined ? undefined : number + 1)
    }
    if (token.type === 'table_open') rows = []
    if (token.type === 'tr_open') rows?.push([])
    if (token.type === 'table_close' && rows) {
      parts.push({ table: rows })
      rows = undefined
    }
    // Code blocks carry their text themselves, with no inline token to follow.
    if (token.type === 'fence' || token.type === 'code_block') parts.push(token.content.trimEnd())
    if (token.type !== 'inline') continue
    const line = plainText(token)
    if (rows) rows.at(-1)?.push(line)
    else parts.push(isHeading ? { heading: line } : mark + line)
    // Only the first text of a list item gets the mark; its later paragraphs go without.
    mark = ''
  }
  return parts
}

const plainText = ({ children }: Token) =>
  (children ?? [])
    .map(({ type, content }) => (/break$/.test(type) ? '\n' : content))
    .join('')
    .replace(/<br\s*\/?>/g, '\n')

/** The same without any marks, for the clipboard. */
export const textOf = (markdownText: string) =>
  reportParts(markdownText)
    .map((part) => {
      if (typeof part === 'string') return part
      if ('heading' in part) return part.heading
      if ('table' in part) return part.table.map((cells) => cells.join('\t')).join('\n')
      return ''
    })
    .join('\n')
