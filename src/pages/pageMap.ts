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

/** Imports the page with this path. */
export async function importPage(path: string): Promise<Component> {
  return (await pages[`${path.replace(/^pages/, '.')}.vue`]()).default
}
