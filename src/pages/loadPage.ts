import type { Component } from 'vue'
import { importBuiltPage, pageFileList } from '@/platform/pages'
import HomePage from './index/index.vue'

/** The view of 'pages/zw/index' is in src/pages/zw/index.vue. Only the home page is in the first load. */
export async function loadPage(path: string): Promise<Component> {
  if (path === 'pages/index/index') return HomePage
  const importPage = pageFileList() ? importBuiltPage : (await import('./pageMap')).importSourcePage
  return (await importPage(path)) ?? (await importPage('pages/NotBuiltYet'))!
}
