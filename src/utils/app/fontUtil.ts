import timesNewRoman from '@fontsource/tinos/files/tinos-latin-400-normal.woff2?url'
import { loadFontFace, loadFontSheet } from '@/platform/fonts'

/** Loads the app's fonts. System fonts are used until then, and when loading fails. */
export async function loadGlobalFonts(): Promise<void> {
  const loads = [loadFontFace('Times New Roman', timesNewRoman), loadHarmonyOsSans()]
  for (const load of await Promise.allSettled(loads)) {
    if (load.status === 'rejected') console.warn('字体加载失败', load.reason)
  }
}

/** Many slices by character range, of which the phone fetches only those that it shows. */
async function loadHarmonyOsSans() {
  // Imported by path, because the package exports only the stylesheet with all weights.
  const sheet =
    await import('/node_modules/harmonyos-sans-sc-webfont-splitted/dist/Regular.css?inline')
  const name = /font-family:\s*["']?HarmonyOS Sans SC["']?/g
  loadFontSheet(sheet.default.replace(name, 'font-family:HarmonyOS_Sans'))
}
