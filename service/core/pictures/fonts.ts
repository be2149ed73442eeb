import { createRequire } from 'node:module'
import { GlobalFonts } from '@napi-rs/canvas'

const { resolve } = createRequire(import.meta.url)

/**
 * The family of a 楷体, loaded when first used: no font of the machine is needed. It has every
 * character in one file. Text in a font that comes in slices loses its punctuation when somebody
 * copies it out of a PDF.
 */
export function kai(weight: 500 | 700 = 500): string {
  const family = `Kai ${weight}`
  if (!GlobalFonts.has(family)) {
    const file = resolve(`@fontsource/lxgw-wenkai/files/lxgw-wenkai-latin-${weight}-normal.woff`)
    GlobalFonts.registerFromPath(file, family)
  }
  return family
}
