/*
 * Answers requests for web pages with complete HTML documents. `createWebPages` indexes the pages
 * by path once and returns a function that finds the page for a request, gets its content from a
 * file or from `write`, and has `render` put it into the common frame. An unknown path and a page
 * without content for the given id end in the same 404 page.
 */
import { readFile } from 'node:fs/promises'
import { htmlReply, Reply } from '@service/core/http/reply'
import type { Service } from '@service/core/service'
import { html, Html, htmlFile } from './html'

export { openButton } from './buttons'
export { html, htmlFile } from './html'
export { reportHtml } from './reportHtml'

/** With the HTML inside its <main>. */
export type WebPage = {
  /** May end with '/:id', which stands for any id. */
  path: string
  title: string
} & (
  | { file: URL }
  | { write(service: Service, id: string, query: URLSearchParams): Html | undefined }
)

const styles = new URL('./page.css', import.meta.url)

/** Serves stand-ins for the web pages that the app shows in web views. */
export function createWebPages(pages: WebPage[], service: Service) {
  const byPath = new Map<string, WebPage>()
  for (const page of pages) {
    // Thrown while the service starts, since the later page would otherwise silently replace the
    // earlier one.
    if (byPath.has(page.path)) throw new Error(`The web page ${page.path} is served twice`)
    byPath.set(page.path, page)
  }
  return async (path: string, query: URLSearchParams): Promise<Reply> => {
    // An exact path wins; otherwise the last segment is taken for an id, so `/reports/12` is
    // looked up as `/reports/:id`.
    const page = byPath.get(path) ?? byPath.get(path.replace(/[^/]+$/, ':id'))
    const content = page && (await contentOf(page, path, query))
    return content === undefined
      ? render('页面不存在', html`<h1>页面不存在</h1>`, 404)
      : render(page!.title, content)
  }

  function contentOf(page: WebPage, path: string, query: URLSearchParams) {
    if ('file' in page) return htmlFile(page.file)
    return page.write(service, path.split('/').at(-1)!, query)
  }
}

async function render(title: string, content: Html, status = 200): Promise<Reply> {
  // Wrapped as `Html` because escaping would turn the quotes and `>` of the CSS into character
  // codes.
  const style = new Html(await readFile(styles, 'utf8'))
  const { source } = html`<!doctype html>
    <html lang="zh-Hans">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover" />
        <title>${title}</title>
        <style>${style}</style>
      </head>
      <body>
        <main>${content}</main>
      </body>
    </html>`
  return htmlReply(source, status)
}
