import type { Component } from 'vue'

/** Tells the bundler which files are pages. The built app never loads this module. */
const pages = import.meta.glob<{ default: Component }>([
  './**/*.vue',
  '!./index/index.vue',
  '!./**/components/**',
])

/** Imports a page in development; resolves to undefined when there is no such file. */
export async function importSourcePage(path: string): Promise<Component | undefined> {
  return (await pages[`${path.replace(/^pages/, '.')}.vue`]?.())?.default
}
