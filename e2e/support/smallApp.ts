/*
 * Builds a small Vite app before the tests of the calling file, serves it on a free local port and
 * closes the server after them. It registers hooks, so it has to be called while the tests are
 * collected, and the address can be read only once the server has started.
 */
import { resolve } from 'node:path'
import vue from '@vitejs/plugin-vue'
import type { BrowserContextOptions } from 'playwright-core'
import { build, loadConfigFromFile, preview, type InlineConfig, type PreviewServer } from 'vite'
import { afterAll, beforeAll, onTestFinished } from 'vitest'
import { newJourneyPage } from './sharedBrowser'

/** Builds and serves a test app, such as 'e2e/platform/pageStack', for the journeys of one file. */
export function serveSmallApp(folder: string) {
  let server: PreviewServer

  beforeAll(async () => {
    // The app shares nothing but `resolve` with the project's config, so its imports resolve as
    // they do there.
    const project = await loadConfigFromFile({ command: 'build', mode: 'production' })
    const app: InlineConfig = {
      configFile: false,
      root: resolve(folder),
      build: { outDir: resolve('.cache', folder), emptyOutDir: true },
      plugins: [vue()],
      resolve: project!.config.resolve,
      preview: { host: '127.0.0.1', port: 0 },
      logLevel: 'error',
    }
    await build(app)
    server = await preview(app)
  })
  afterAll(() => server?.close())

  return {
    url: () => server.resolvedUrls!.local[0],
    /** An empty page, which ends with the test. */
    async newPage(options: BrowserContextOptions) {
      const page = await newJourneyPage(async (browser) =>
        (await browser.newContext(options)).newPage(),
      )
      // Closing the context ends its storage along with the page.
      onTestFinished(() => page.context().close())
      return page
    },
  }
}
