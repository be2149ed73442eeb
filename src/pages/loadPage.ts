import type { Component } from 'vue'
import { framePainted } from '@/platform/framePainted'
import { startImport } from '@/platform/lateImport'
import HomePage from './index/index.vue'

const importPageMap = () => import('./pageMap')
// It names the files of all pages. Fetched early, so that the first preload needn't wait for it.
void framePainted()
  .then(() => startImport(importPageMap, { isPreload: true }))
  .catch(() => {})

/** The view of 'pages/zw/index' is in src/pages/zw/index.vue. Only the home page is in the first load. */
export async function loadPage(path: string, isPreload = false): Promise<Component> {
  if (path === 'pages/index/index') return HomePage
  const { importPage } = await startImport(importPageMap, { isPreload })
  return startImport(() => importPage(path), { isPreload })
}
