/*
 * Starts one Chromium server for the whole run and provides its WebSocket endpoint, through which
 * the tests connect; the returned function closes it at the end.
 */
import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { provideBrowser } from '../scripts/browser'

declare module 'vitest' {
  interface ProvidedContext {
    /** Where journeys reach the browser that they share. */
    browser: string
  }
}

export default async function startBrowser({ provide }: TestProject) {
  const browser = await chromium.launchServer({ executablePath: await provideBrowser() })
  provide('browser', browser.wsEndpoint())
  return () => browser.close()
}
