import type { Plugin, Rolldown } from 'vite'

/**
 * Writes down which scripts and styles each page needs beyond the first load, for
 * src/platform/pages/pageFiles.ts. The list grows with every page, so it is a file of its own;
 * index.html names it, because its content depends on the hash of every script.
 */
export const pageFileList: Plugin = {
  name: 'page-file-list',
  apply: 'build',
  enforce: 'post',
  generateBundle(_, bundle) {
    const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
    const pageMap = chunks.find(({ moduleIds }) => moduleIds.some(isPageMap))
    if (!pageMap) return

    const firstLoad = filesOf(bundle, ...chunks.filter((chunk) => chunk.isEntry))
    const list: Record<string, string[]> = {}
    for (const id of this.getModuleInfo(pageMap.moduleIds.find(isPageMap)!)!
      .dynamicallyImportedIds) {
      const page = chunks.find(({ moduleIds }) => moduleIds.includes(id))!
      const [, path] = /\/src\/(pages\/.*)\.vue$/.exec(id)!
      list[path] = [...filesOf(bundle, page)]
        .filter((file) => !firstLoad.has(file))
        .map((file) => `/${file}`)
    }

    const file = this.emitFile({ type: 'asset', name: 'pages.json', source: JSON.stringify(list) })
    const html = bundle['index.html'] as Rolldown.OutputAsset
    html.source = String(html.source).replace(
      '</head>',
      `  <meta name="page-files" content="/${this.getFileName(file)}">
    <meta name="page-map" content="/${pageMap.fileName}">
  </head>`,
    )
  },
}

const isPageMap = (id: string) => id.endsWith('/src/pages/pageMap.ts')

/** The chunks with all that they import statically, and their styles. */
function filesOf(bundle: Rolldown.OutputBundle, ...chunks: Rolldown.OutputChunk[]) {
  const scripts = new Set(chunks.map((chunk) => chunk.fileName))
  const styles = new Set<string>()
  for (const name of scripts) {
    const { imports, viteMetadata } = bundle[name] as Rolldown.OutputChunk
    for (const file of imports) scripts.add(file)
    for (const file of viteMetadata?.importedCss ?? []) styles.add(file)
  }
  return new Set([...scripts, ...styles])
}
