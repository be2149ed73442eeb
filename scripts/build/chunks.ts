import type { Rolldown } from 'vite'

/** Libraries that are small, or that come in small parts. Every other one loads with its page. */
const lightLibrary = /\/node_modules\/(vue|@vue|pinia|dayjs|vant|@vant|@tabler)\//
const featureFolder = /\/src\/(components|pages)\/(?!ui\/)([^/]+)\//

/** The pages with the most parts that a tap on the home tab leads to, the most used first. */
const tilePages = ['zw/upload', 'homework/smart/fastUpload', 'zc', 'zc/upload']

/**
 * Left to itself, the bundler makes a file for each set of pages that share a module: some seventy
 * for one page of the whole app. With these groups a page needs its own chunk, `common`, its area's
 * and one for each topic of src/components that it uses. That is still some twenty files for a page
 * with many parts, and each takes a slow phone a while: a tile's page has all its parts in one.
 *
 * A group takes its modules' imports along, unless an earlier group has them.
 */
export const chunkGroups: Rolldown.CodeSplittingGroup[] = [
  { name: 'vendor', test: /node_modules/, tags: ['$initial'] },
  { name: 'start', tags: ['$initial'] },
  sharedGroup('common', (id) => !featureFolder.test(id) && 'common'),
  ...tilePages.map(ownGroup),
  sharedGroup('topics', (id) => folderIn('components', id)),
  sharedGroup('areas', (id) => folderIn('pages', id)),
]

function folderIn(parent: 'components' | 'pages', id: string) {
  const [, found, folder] = featureFolder.exec(id) ?? []
  return found === parent && `${parent}-${folder}`
}

/** For a page and whatever it needs that no earlier group has. */
function ownGroup(page: string): Rolldown.CodeSplittingGroup {
  return {
    name: page.replaceAll('/', '-'),
    test: (id) => id.replaceAll('\\', '/').endsWith(`/src/pages/${page}/index.vue`),
  }
}

/** For modules that two or more pages use. */
function sharedGroup(
  debugName: string,
  chunkOf: (id: string) => string | false,
): Rolldown.CodeSplittingGroup {
  return {
    debugName,
    minShareCount: 2,
    name(id, graph) {
      const chunk = chunkOf(id.replaceAll('\\', '/'))
      return chunk && !needsHeavyLibrary(id, graph) ? chunk : null
    },
  }
}

function needsHeavyLibrary(id: string, graph: Rolldown.ChunkingContext) {
  const modules = new Set([id])
  for (const module of modules) {
    if (!module.includes('node_modules')) {
      for (const imported of graph.getModuleInfo(module)?.importedIds ?? []) modules.add(imported)
    } else if (!lightLibrary.test(module.replaceAll('\\', '/'))) return true
  }
  return false
}
