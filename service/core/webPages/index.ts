import { readFile } from 'node:fs/promises'
import { htmlReply, Reply } from '@service/core/http/reply'

export interface WebPage {
  /** May end with '/:id', which stands for any id. */
  path: string
  title: string
  /** The HTML inside the page's <main>. */
  file: URL
}

const styles = new URL('./page.css', import.meta.url)

/** Serves stand-ins for the web pages that the app shows in web views. */
export function createWebPages(pages: WebPage[]) {
  const byPath = new Map<string, WebPage>()
  for (const page of pages) {
    if (byPath.has(page.path)) throw new Error(`The web page ${page.path} is served twice`)
    byPath.set(page.path, page)
  }
  return (path: string) => render(byPath.get(path) ?? byPath.get(path.replace(/[^/]+$/, ':id')))
}

async function render(page?: WebPage): Promise<Reply> {
  const content = page ? await readFile(page.file, 'utf8') : '<h1>页面不存在</h1>'
  return htmlReply(
    `<!doctype html>
<html lang="zh-Hans">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<title>${page?.title ?? '页面不存在'}</title>
<style>${await readFile(styles, 'utf8')}</style>
</head>
<body><main>${content}</main></body>
</html>`,
    page ? 200 : 404,
  )
}
