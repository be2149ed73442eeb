import { readFile } from 'node:fs/promises'

/** What a web page consists of. Only `html` and `htmlFile` make it, so that no text becomes code. */
export class Html {
  constructor(readonly source: string) {}
}

type Value = string | number | null | undefined | Html | Html[]

/** Names are typed by people: whatever isn't HTML itself is escaped, line breaks are kept. */
export const html = (pieces: TemplateStringsArray, ...values: Value[]): Html =>
  new Html(String.raw({ raw: pieces }, ...values.map(sourceOf)))

function sourceOf(value: Value): string {
  if (value instanceof Html) return value.source
  if (Array.isArray(value)) return value.map(sourceOf).join('')
  return String(value ?? '')
    .replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`)
    .replace(/\n/g, '<br>')
}

export const htmlFile = async (file: URL) => new Html(await readFile(file, 'utf8'))
