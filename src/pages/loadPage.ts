import type { Component } from 'vue'
import { startImport } from '@/platform/lateImport'
import HomePage from './index/index.vue'
import { importPage } from './pageMap'

/** The view of 'pages/zw/index' is in src/pages/zw/index.vue. Only the home page is in the first load. */
export async function loadPage(path: string, isPreload = false): Promise<Component> {
  if (path === 'pages/index/index') return HomePage
  return startImport(() => importPage(path), { isPreload })
}
