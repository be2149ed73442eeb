import type { Component } from 'vue'
import HomePage from './index/index.vue'

const files = import.meta.glob<{ default: Component }>([
  './**/*.vue',
  '!./index/index.vue',
  '!./**/components/**',
])

/** The view of 'pages/zw/index' is in src/pages/zw/index.vue and is fetched when it is opened. */
export async function loadPage(path: string): Promise<Component> {
  if (path === 'pages/index/index') return HomePage
  const load = files[path.replace(/^pages/, '.') + '.vue'] ?? files['./NotBuiltYet.vue']
  return (await load()).default
}
