import { renderAsync } from 'docx-preview'

/**
 * On paper and on wide screens, pages keep their size. On a phone their text would be tiny, so
 * there the lines are broken anew.
 */
const ownStyle = `
  body { margin: 0; color: #000; font-size: 16px; }
  .docx-wrapper { padding: 0 !important; background: none !important; }
  .docx-wrapper > section.docx { margin-bottom: 12px !important; box-shadow: none !important; }

  @media screen and (max-width: 800px) {
    .docx-wrapper > section.docx {
      width: 100% !important;
      min-height: 0 !important;
      padding: 24px 16px !important;
      overflow-x: auto !important;
    }
    section.docx > :is(header, footer) { min-height: 0 !important; margin: 0 0 12px !important; }
    section.docx table { width: 100% !important; }
    section.docx :is(div, img) { max-width: 100% !important; height: auto !important; }
  }

  /* As a table, because only a table repeats its header on each sheet. */
  @media print {
    @page { margin: 2cm; }
    .docx-wrapper { display: block !important; }
    .docx-wrapper > section.docx {
      display: table !important;
      width: 100% !important;
      min-height: 0 !important;
      margin: 0 !important;
      padding: 0 !important;
      break-after: page;
    }
    section.docx > header {
      display: table-header-group !important;
      min-height: 0 !important;
      break-inside: avoid;
    }
    section.docx > article { display: table-row-group !important; }
    section.docx > footer { display: none !important; }
  }`

/** Renders a Word file into the page of a frame. */
export async function renderWord(file: File, page: Document) {
  const styles = page.createElement('div')
  const style = page.createElement('style')
  const content = page.createElement('main')
  style.textContent = ownStyle
  page.body.append(styles, style, content)
  // Pictures become part of the page, and are freed with it.
  await renderAsync(file, content, styles, { renderAltChunks: false, useBase64URL: true })
  // The renderer gives the document's images no alt text.
  for (const image of content.querySelectorAll('img')) image.alt ||= '图片'
  for (const link of content.querySelectorAll('a')) confine(link)
}

/** Websites open outside the app. */
function confine(link: HTMLAnchorElement) {
  const address = link.getAttribute('href') ?? ''
  link.removeAttribute('href')
  if (/^(https?|mailto|tel):/i.test(address)) {
    link.href = address
    link.target = '_blank'
    link.rel = 'noopener noreferrer'
  } else if (address.startsWith('#')) {
    // A real link would add a step to the history, which the viewer's own back step relies on.
    // Safari delivers no events from a frame without scripts: there the tap does nothing.
    link.addEventListener('click', () =>
      link.ownerDocument.getElementById(address.slice(1))?.scrollIntoView(),
    )
  }
}
