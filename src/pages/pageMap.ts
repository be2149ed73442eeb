import type { Component } from 'vue'

/**
 * All pages but the home page. In the built app this map names their files. It is part of the first
 * load, because a request for it would delay every preload.
 */
const pages = import.meta.glob<{ default: Component }>([
  './**/*.vue',
  '!./index/index.vue',
  '!./**/components/**',
])

/** Imports the page with this path, or the one that says that it isn't built yet. */
export async function importPage(path: string): Promise<Component> {
  const load = pages[`${path.replace(/^pages/, '.')}.vue`] ?? pages['./NotBuiltYet.vue']
  return (await load()).default
}
