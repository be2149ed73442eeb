import type { Component } from 'vue'
import { downloadPageFiles, downloadPageMap } from '@/platform/pages'
import HomePage from './index/index.vue'

const placeholder = 'pages/NotBuiltYet'

/** The view of 'pages/zw/index' is in src/pages/zw/index.vue. Only the home page is in the first load. */
export async function loadPage(path: string): Promise<Component> {
  if (path === 'pages/index/index') return HomePage
  const [{ pageMap }] = await Promise.all([
    downloadPageMap().then(() => import('./pageMap')),
    downloadPageFiles(path).then((isBuilt) => isBuilt || downloadPageFiles(placeholder)),
  ])
  const importerOf = (path: string) => pageMap[`${path.replace(/^pages/, '.')}.vue`]
  return (await (importerOf(path) ?? importerOf(placeholder))()).default
}
