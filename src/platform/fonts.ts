import { whenIdle } from './idle'

/** Loads a font file for the whole app; rejects when that fails. */
export async function loadFontFace(family: string, source: string): Promise<void> {
  const face = new FontFace(family, `url(${JSON.stringify(source)})`, { display: 'swap' })
  document.fonts.add(await face.load())
}

/**
 * Adds a font whose stylesheet cuts it into slices by character range. Each slice that arrives
 * makes the browser lay out all text again, so those for the present text are loaded first and
 * applied together. The browser fetches the others when a text needs them.
 */
export async function loadSlicedFont(family: string, css: string): Promise<void> {
  const missing = new Set(Array.from(document.body.textContent, (text) => text.codePointAt(0)!))
  const slices: FontFace[] = []
  const needed: FontFace[] = []
  // From the last one, which the browser prefers where ranges overlap.
  for (const rule of css.split('@font-face').slice(1).reverse()) {
    // Reading all ranges in one go would block a slow phone for a tenth of a second.
    if (slices.length % 10 === 0) await whenIdle()
    const [, source] = /\bsrc:([^;]*)/.exec(rule)!
    const [, unicodeRange] = /unicode-range:([^;}]*)/.exec(rule)!
    const face = new FontFace(family, source, { unicodeRange, display: 'swap' })
    slices.unshift(face)
    if (takeCovered(missing, unicodeRange)) needed.push(face)
  }
  try {
    await Promise.all(needed.map((face) => face.load()))
    await whenIdle()
  } finally {
    for (const face of slices) document.fonts.add(face)
  }
}

/** Removes the code points within a range such as 'U+251,U+2bb-2bc'; true if there were any. */
function takeCovered(codePoints: Set<number>, unicodeRange: string): boolean {
  const before = codePoints.size
  for (const range of unicodeRange.split(',')) {
    const ends = range.trim().slice('U+'.length).split('-')
    const last = parseInt(ends[1] ?? ends[0], 16)
    for (let code = parseInt(ends[0], 16); code <= last; code += 1) codePoints.delete(code)
  }
  return codePoints.size < before
}
