/** Loads a font file for the whole app; rejects when that fails. */
export async function loadFontFace(family: string, source: string): Promise<void> {
  const face = new FontFace(family, `url(${JSON.stringify(source)})`, { display: 'swap' })
  document.fonts.add(await face.load())
}

/** Adds font rules; the browser then fetches only the parts of a font that the texts need. */
export function loadFontSheet(css: string): void {
  const sheet = document.createElement('style')
  sheet.textContent = css
  document.head.append(sheet)
}
