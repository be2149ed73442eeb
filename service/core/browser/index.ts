/*
 * Keeps at most one running or starting browser per service state, launched on demand and
 * forgotten when it fails or disconnects, so that the next call launches another.
 */
import type { Browser } from 'playwright-core'
import { Refusal } from '@service/core/http/refusal'
import { defineValue, type State } from '@service/core/state'
import { findBrowser } from './findBrowser'

const launched = defineValue((): { browser?: Promise<Browser> } => ({}))

/** The service's own browser, which prints pages. It starts when it is first needed. */
export function openBrowser(state: State): Promise<Browser> {
  const own = launched(state)
  // The promise is stored, not the browser, so calls that come during the launch share it.
  own.browser ??= launch(() => (own.browser = undefined))
  return own.browser
}

export async function closeBrowser(state: State) {
  // Waits for a launch under way; a failed one leaves nothing to close.
  const browser = await launched(state).browser?.catch(() => undefined)
  await browser?.close()
}

async function launch(onEnd: () => void): Promise<Browser> {
  try {
    // A wrong CHROMIUM_PATH is logged here and then refused like a missing browser.
    const executablePath = await findBrowser().catch((error: unknown) => console.error(error))
    if (!executablePath) throw new Refusal(500, '本机没有可用的Chromium或Chrome浏览器')
    const { chromium } = await import('playwright-core')
    const browser = await chromium.launch({ executablePath })
    browser.on('disconnected', onEnd)
    return browser
  } catch (error) {
    onEnd()
    throw error
  }
}
