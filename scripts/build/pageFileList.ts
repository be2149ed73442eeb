import type { Plugin, Rolldown } from 'vite'

/**
 * Lists the scripts and styles that each page needs beyond the first load, for
 * src/platform/pages/builtPages.ts. The list is part of index.html: a request for it would delay
 * every preload, and a script cannot hold it, because it contains the hashes of the scripts.
 */
export const pageFileList: Plugin = {
  name: 'page-file-list',
  apply: 'build',
  enforce: 'post',
  generateBundle(_, bundle) {
    const pageMap = [...this.getModuleIds()].find((id) => id.endsWith('/src/pages/pageMap.ts'))
    if (!pageMap) return
    const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
    const firstLoad = new Set(chunks.flatMap((chunk) => (chunk.isEntry ? withImports(chunk) : [])))

    const list: Record<string, { scripts: string[]; styles: string[] }> = {}
    for (const id of this.getModuleInfo(pageMap)!.dynamicallyImportedIds) {
      const [, path] = /.*\/src\/(pages\/.*)\.vue$/.exec(id)!
      const page = chunks.find((chunk) => chunk.facadeModuleId === id)
      if (!page?.exports.includes('default')) {
        this.error(`${path} is imported by another file. Move what they share to a component.`)
      }
      const needed = withImports(page).filter((chunk) => !firstLoad.has(chunk))
      list[path] = {
        scripts: needed.map(({ fileName }) => `/${fileName}`),
        styles: needed
          .flatMap(({ viteMetadata }) => [...viteMetadata!.importedCss])
          .map((fileName) => `/${fileName}`),
      }
    }

    const html = bundle['index.html'] as Rolldown.OutputAsset
    const tag = `<script type="application/json" id="page-files">${JSON.stringify(list)}</script>`
    html.source = String(html.source).replace('</body>', () => `  ${tag}\n  </body>`)

    /** Each chunk after those that it imports, so that its styles override theirs. */
    function withImports(chunk: Rolldown.OutputChunk, seen = new Set<unknown>()): typeof chunks {
      if (seen.has(chunk)) return []
      seen.add(chunk)
      const imports = chunk.imports.map((name) => bundle[name] as Rolldown.OutputChunk)
      return [...imports.flatMap((imported) => withImports(imported, seen)), chunk]
    }
  },
}
