import { cellText, type Report, type ReportPart } from '@service/core/documents/report'

/** A report as HTML, without its pictures. */
export const reportHtml = ({ title, note, parts }: Report): string =>
  [
    `<h1>${escaped(title)}</h1>`,
    note ? `<p class="date">${escaped(note)}</p>` : '',
    ...parts.map(partHtml),
  ].join('\n')

function partHtml(part: ReportPart): string {
  if (typeof part === 'string') return `<p>${escaped(part)}</p>`
  if ('chapter' in part) return `<h2>${escaped(part.chapter)}</h2>`
  if ('heading' in part) return `<h2>${escaped(part.heading)}</h2>`
  if ('label' in part) return `<p><b>${escaped(part.label)}</b>　${escaped(part.text)}</p>`
  if ('line' in part) return `<p style="text-align: ${part.at}">${escaped(part.line)}</p>`
  if (!('table' in part)) return ''
  const rows = part.table.map((row, index) => {
    const tag = index ? 'td' : 'th'
    return `<tr>${row.map((cell) => `<${tag}>${escaped(cellText(cell))}</${tag}>`).join('')}</tr>`
  })
  return `<table>${rows.join('')}</table>`
}

export const escaped = (text: string) =>
  text.replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`).replace(/\n/g, '<br>')
