import { createRequire } from 'node:module'
import { GlobalFonts } from '@napi-rs/canvas'

const { resolve } = createRequire(import.meta.url)

/**
 * The family name of a bundled 楷体 font, loaded at first use. It is a single file, because text in
 * a sliced font loses its punctuation when it is copied out of a PDF.
 */
export function kai(weight: 500 | 700 = 500): string {
  const family = `Kai ${weight}`
  if (!GlobalFonts.has(family)) {
    const file = resolve(`@fontsource/lxgw-wenkai/files/lxgw-wenkai-latin-${weight}-normal.woff`)
    GlobalFonts.registerFromPath(file, family)
  }
  return family
}
