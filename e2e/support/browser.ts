import { rmSync } from 'node:fs'
import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { provideBrowser } from '@scripts/browser'
import { buildIfOutdated } from './freshBuild'

declare module 'vitest' {
  interface ProvidedContext {
    /** The WebSocket address of the browser that the journeys share. */
    browser: string
  }
}

/** Screenshots of the journeys that failed in this run. */
export const screenshots = '.cache/failedJourneys'

const disabledFeatures = [
  // Chromium starts extra processes for every window, which doubles the cost of opening a page.
  'InitialWebUI,PreloadTopChromeWebUI,WebUIOmniboxPopup,WebUIOmniboxAimPopup',
  'SpareRendererForSitePerProcess',
  // The switch replaces Playwright's own list; these are the entries that matter here.
  'AimEnabled,AvoidUnnecessaryBeforeUnloadCheckSync,DestroyProfileOnBrowserClose,HttpsUpgrades',
  'LensOverlay,MediaRouter,NetworkTimeServiceQuerying,OptimizationHints,PaintHolding',
  'PreconnectToSearch,ThirdPartyStoragePartitioning',
]

export const launchOptions = async () => ({
  executablePath: await provideBrowser(),
  args: [
    // A camera and a microphone that every page may use; more frames would only cost time.
    '--use-fake-device-for-media-stream=fps=5',
    '--use-fake-ui-for-media-stream',
    `--disable-features=${disabledFeatures.join(',')}`,
  ],
})

export default async function startBrowser({ provide }: TestProject) {
  buildIfOutdated()
  rmSync(screenshots, { recursive: true, force: true })
  const browser = await chromium.launchServer(await launchOptions())
  provide('browser', browser.wsEndpoint())
  return () => browser.close()
}
