// @vitest-environment node
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join, posix } from 'node:path'
import { fileURLToPath } from 'node:url'
import ts from 'typescript'
import { expect, it } from 'vitest'

const root = fileURLToPath(new URL('.', import.meta.url))

/** The files of the service that a file imports, including types. */
function importsOf(file: string): string[] {
  // This only scans the text for imports and checks no types, so a file need not compile to be
  // read.
  const { importedFiles } = ts.preProcessFile(readFileSync(join(root, file), 'utf8'))
  return importedFiles.flatMap(({ fileName }) => {
    // Packages and Node's own modules are dropped, since they cannot lead back into the service.
    if (!/^(\.|@service\/)/.test(fileName)) return []
    const path = fileName.startsWith('.')
      ? posix.join(posix.dirname(file), fileName)
      : fileName.replace('@service/', '')
    // A path without a file of that name is taken as a folder: "./ink" from "pictures/columns.ts"
    // becomes "pictures/ink.ts", and "./pictures" would become "pictures/index.ts".
    return existsSync(join(root, `${path}.ts`)) ? `${path}.ts` : `${path}/index.ts`
  })
}

const imports = readdirSync(root, { recursive: true, encoding: 'utf8' })
  .map((file) => file.replaceAll('\\', '/'))
  .filter((file) => file.endsWith('.ts') && !file.includes('.test'))
  .flatMap((from) => importsOf(from).map((to) => [from, to]))

function findCycle(edges: string[][]): string[] | undefined {
  const cleared = new Set<string>()
  // Walks depth first, with the path from the start to this node. Coming to b with the path a, b,
  // c returns b, c, b.
  function visit(node: string, path: string[]): string[] | undefined {
    if (path.includes(node)) return [...path.slice(path.indexOf(node)), node]
    if (cleared.has(node)) return undefined
    for (const [from, to] of edges) {
      const cycle = from === node && visit(to, [...path, node])
      if (cycle) return cycle
    }
    // All that this node leads to has been walked without a cycle, so later walks may skip it.
    cleared.add(node)
  }
  return edges.map(([from]) => visit(from, [])).find(Boolean)
}

it('has no cycle of imports between files', () => {
  // A known import must be found first, as an empty list would pass the next check.
  expect(imports).toContainEqual(['server.ts', 'discovery.ts'])
  expect(findCycle(imports)).toBeUndefined()
})

it('has no cycle of imports between areas', () => {
  const betweenAreas = imports
    .map((files) => files.map((file) => /^areas\/(\w+)/.exec(file)?.[1] ?? ''))
    .filter(([from, to]) => from && to && from !== to)
  expect(findCycle(betweenAreas)).toBeUndefined()
})
