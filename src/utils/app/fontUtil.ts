import timesNewRoman from '@fontsource/tinos/files/tinos-latin-400-normal.woff2?url'
import { loadFontFace, loadFontSheet } from '@/platform/fonts'

/** The fonts of the whole app. Until they are there, and without them, the system's own serve. */
export async function loadGlobalFonts(): Promise<void> {
  const loads = [loadFontFace('Times New Roman', timesNewRoman), loadHarmonyOsSans()]
  for (const load of await Promise.allSettled(loads)) {
    if (load.status === 'rejected') console.warn('字体加载失败', load.reason)
  }
}

/** Many slices by character range, of which the phone fetches only those that it shows. */
async function loadHarmonyOsSans() {
  // By its path, because the package exports only the sheet of all its weights.
  const sheet =
    await import('/node_modules/harmonyos-sans-sc-webfont-splitted/dist/Regular.css?inline')
  const name = /font-family:\s*["']?HarmonyOS Sans SC["']?/g
  loadFontSheet(sheet.default.replace(name, 'font-family:HarmonyOS_Sans'))
}
