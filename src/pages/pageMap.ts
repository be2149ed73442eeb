import type { Component } from 'vue'

/** The importer of each page by its file. It grows with every page, so it is not in the first load. */
export const pageMap = import.meta.glob<{ default: Component }>([
  './**/*.vue',
  '!./index/index.vue',
  '!./**/components/**',
])
