import { rmSync } from 'node:fs'
import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { provideBrowser } from '@scripts/browser'

declare module 'vitest' {
  interface ProvidedContext {
    /** Where journeys reach the browser that they share. */
    browser: string
  }
}

/** Screenshots of the journeys that failed in this run. */
export const screenshots = '.cache/failedJourneys'

export default async function startBrowser({ provide }: TestProject) {
  rmSync(screenshots, { recursive: true, force: true })
  const browser = await chromium.launchServer({
    executablePath: await provideBrowser(),
    // A camera and a microphone that every page may use; drawing more frames would only cost time.
    args: ['--use-fake-device-for-media-stream=fps=5', '--use-fake-ui-for-media-stream'],
  })
  provide('browser', browser.wsEndpoint())
  return () => browser.close()
}
