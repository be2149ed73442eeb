import timesNewRoman from '@fontsource/tinos/files/tinos-latin-400-normal.woff2?url'
import { loadFontFace, loadSlicedFont } from '@/platform/fonts'
import { startImport } from '@/platform/lateImport'
import { preloadsSettled } from '@/platform/pages'

/** Loads the app's fonts. System fonts are used until then, and when loading fails. */
export async function loadGlobalFonts(): Promise<void> {
  // Some 500 KB for one page: the code of the pages that can be tapped comes first.
  await preloadsSettled(3000)
  const loads = [loadFontFace('Times New Roman', timesNewRoman), loadHarmonyOsSans()]
  for (const load of await Promise.allSettled(loads)) {
    if (load.status === 'rejected') console.warn('字体加载失败', load.reason)
  }
}

async function loadHarmonyOsSans() {
  const sheet = await startImport(() => import('harmonyos-sans/Regular.css?inline'), {
    isPreload: true,
  })
  await loadSlicedFont('HarmonyOS_Sans', sheet.default)
}
