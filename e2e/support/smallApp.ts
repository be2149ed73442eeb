import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { chromium, type Browser } from 'playwright-core'
import { build, preview, type InlineConfig, type PreviewServer } from 'vite'
import { afterAll, beforeAll, inject } from 'vitest'

/** Builds a small app of its own, such as platform/pageStack/, for the journeys of one file. */
export function serveSmallApp(name: string) {
  let server: PreviewServer
  let browser: Browser

  beforeAll(async () => {
    const app: InlineConfig = {
      configFile: false,
      root: fileURLToPath(new URL(`../platform/${name}`, import.meta.url)),
      build: {
        outDir: fileURLToPath(new URL(`../../.cache/${name}`, import.meta.url)),
        emptyOutDir: true,
      },
      plugins: [vue()],
      resolve: { alias: { '@': fileURLToPath(new URL('../../src', import.meta.url)) } },
      preview: { host: '127.0.0.1', port: 0 },
      logLevel: 'error',
    }
    await build(app)
    server = await preview(app)
    browser = await chromium.connect(inject('browser'))
  })

  afterAll(async () => {
    await browser?.close()
    await server?.close()
  })

  return { url: () => server.resolvedUrls!.local[0], browser: () => browser }
}
