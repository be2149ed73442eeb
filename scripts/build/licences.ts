import { readdirSync, readFileSync } from 'node:fs'
import { dirname } from 'node:path'
import type { Plugin } from 'vite'

const packageFolder = /^[^\0]*\/node_modules\/(@[^/]+\/)?[^/]+/
const licenceFile = /^(licen[cs]e|copying|notice)([._].*)?$/i

/** Whoever ships the app must pass on the licences of all that is built into it. */
export const licences: Plugin = {
  name: 'licences',
  apply: 'build',
  generateBundle() {
    const folders = new Set([...this.getModuleIds()].flatMap(foldersInPackage))
    const files = [...folders].flatMap((folder) =>
      readdirSync(folder)
        .filter((name) => licenceFile.test(name))
        .map((name) => `${folder}/${name}`),
    )
    const texts = files
      .toSorted()
      .map((file) => `${file.replace(/.*\/node_modules\//, '')}\n\n${readFileSync(file, 'utf8')}`)
    const source = texts.join(`\n\n${'-'.repeat(80)}\n\n`)
    this.emitFile({ type: 'asset', fileName: 'licences/packages.txt', source })
  },
}

/** From the module's up to the package's own: fonts and codecs have licences beside them. */
function foldersInPackage(module: string): string[] {
  const [top] = packageFolder.exec(module) ?? []
  const folders: string[] = []
  if (!top) return folders
  for (let folder = dirname(module); folder.startsWith(top); folder = dirname(folder)) {
    folders.push(folder)
  }
  return folders
}
