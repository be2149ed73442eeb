import type { Page } from 'playwright-core'
import type { MonitorBatch } from '@/platform/monitor'

interface Recorded {
  /** Vue logs what a view, a hook or a handler throws, with no text before it. */
  thrown: string[]
  reports: Array<Promise<MonitorBatch>>
}

declare const recorded: Recorded

/** Call before the app loads. Gives a function that lists the errors so far. */
export async function watchErrors(page: Page) {
  const uncaught: string[] = []
  const logged: string[] = []
  page.on('pageerror', (error) => uncaught.push(String(error)))
  page.on('console', (message) => {
    if (message.type() === 'error') logged.push(`${message.text()} (${message.location().url})`)
  })
  await page.addInitScript(recordErrors)

  return async () => {
    const { thrown, reported } = await page.evaluate(readErrors)
    // One error is often thrown, logged and reported.
    const isKnown = (text: string) => [...uncaught, ...thrown].some((it) => text.includes(it))
    return {
      uncaught: [...uncaught, ...thrown],
      reported: reported.filter((text) => !isKnown(text)),
      logged: logged.filter((text) => !isKnown(text)),
    }
  }
}

function recordErrors() {
  const found: Recorded = { thrown: [], reports: [] }
  Object.assign(window, { recorded: found })
  const log = console.error
  console.error = (first: unknown, ...rest: unknown[]) => {
    if (first instanceof Error) found.thrown.push(String(first))
    else if (typeof first !== 'string') found.thrown.push(JSON.stringify(first))
    log(first, ...rest)
  }
  navigator.sendBeacon = (_, body) => found.reports.push(new Response(body).json()) > 0
}

async function readErrors() {
  // Makes the monitoring client send its queue now.
  dispatchEvent(new Event('online'))
  const reported = (await Promise.all(recorded.reports))
    .flatMap(({ events }) => events)
    .filter(({ type, name }) => type === 'exception' && name !== 'ConsoleError')
    .map(({ name, message }) => `${name}: ${message}`)
  return { thrown: recorded.thrown, reported }
}
