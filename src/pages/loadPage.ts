import type { Component } from 'vue'

const files = import.meta.glob<{ default: Component }>(['./**/*.vue', '!./**/components/**'])

/** The view of 'pages/zw/index' is in src/pages/zw/index.vue and is fetched when it is opened. */
export async function loadPage(path: string): Promise<Component> {
  const load = files[path.replace(/^pages/, '.') + '.vue'] ?? files['./NotBuiltYet.vue']
  return (await load()).default
}
