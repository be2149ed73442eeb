/*
 * Turns a report into an HTML fragment, a heading with an optional note followed by its parts in
 * order. `partHtml` tells the kinds of parts apart by the property they have, and the `html`
 * template escapes their texts.
 */
import { cellText, type Report, type ReportPart } from '@service/core/documents/report'
import { html, type Html } from './html'

/** A report as HTML, without its pictures. */
export const reportHtml = ({ title, note, parts }: Report): Html =>
  html`<h1>${title}</h1>
    ${note ? html`<p class="date">${note}</p>` : ''} ${parts.map(partHtml)}`

function partHtml(part: ReportPart): Html {
  if (typeof part === 'string') return html`<p>${part}</p>`
  if ('chapter' in part) return html`<h2>${part.chapter}</h2>`
  if ('heading' in part) return html`<h2>${part.heading}</h2>`
  if ('label' in part) return html`<p><b>${part.label}</b>　${part.text}</p>`
  if ('line' in part) return html`<p style="text-align: ${part.at}">${part.line}</p>`
  // Parts of other kinds become nothing, so they leave no trace in the page.
  if (!('table' in part)) return html``
  // The first row holds the column names and becomes the header cells.
  const [names, ...rows] = part.table.map((row) => row.map(cellText))
  return html`<table>
    <tr>
      ${names.map((name) => html`<th>${name}</th>`)}
    </tr>
    ${rows.map(
      (row) =>
        html`<tr>
          ${row.map((cell) => html`<td>${cell}</td>`)}
        </tr>`,
    )}
  </table>`
}
