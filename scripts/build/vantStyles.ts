import { existsSync } from 'node:fs'
import { dirname } from 'node:path'
import type { Plugin } from 'vite'

/** The file that holds a component itself: vant/es/pull-refresh/PullRefresh.mjs */
const componentFile = /\/node_modules\/vant\/es\/[\w-]+\/[A-Z]\w*\.mjs$/

/**
 * In the built app each Vant component imports its own styles, in place of the stylesheet of all
 * ninety. The styles so follow the code into whichever chunk needs it, however it was imported.
 */
export const vantStyles: Plugin = {
  name: 'vant-styles',
  apply: 'build',
  transform(code, id) {
    if (id.endsWith('/vant/lib/index.css')) return ''
    if (!componentFile.test(id)) return
    const styles = `${dirname(id)}/style/index.mjs`
    if (existsSync(styles)) return `import ${JSON.stringify(styles)};${code}`
  },
}

/** Vant's styles embed the font of its icons. As a file, only the few pages that show one load it. */
export const vantIconFont: Plugin = {
  name: 'vant-icon-font',
  apply: 'build',
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      file.source = String(file.source).replace(/url\(data:font[^,]*,([^)]*)\)/g, (_, font) => {
        const source = Buffer.from(font, 'base64')
        const icons = this.emitFile({ type: 'asset', name: 'icons.woff2', source })
        return `url(/${this.getFileName(icons)})`
      })
    }
  },
}
