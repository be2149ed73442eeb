import { contentUrl } from '@/config/contentFiles'
import { loadFontFace } from '@/platform/fonts'

const files = {
  simkai: 'xcx/fonts/simkai_2.woff',
  SimSun: 'xcx/fonts/SimSun.woff',
  AliPinyin: 'xcx/fonts/AliPinyin.woff',
} as const

export type SheetFont = keyof typeof files

const loads = new Map<SheetFont, Promise<void>>()

/** Resolves also when a font cannot be loaded: the sheet is then drawn without it. */
export async function loadSheetFonts(fonts: readonly SheetFont[]): Promise<void> {
  await Promise.all(fonts.map(loadOnce))
}

function loadOnce(font: SheetFont): Promise<void> {
  const load =
    loads.get(font) ??
    loadFontFace(font, contentUrl(files[font])).catch((error: unknown) => {
      console.warn('字体加载失败', font, error)
      loads.delete(font)
    })
  loads.set(font, load)
  return load
}
