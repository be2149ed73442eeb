import type { Page } from 'playwright-core'

declare const caughtErrors: string[]

/** Call before the app loads. Gives a function that lists the errors since its last call. */
export async function watchErrors(page: Page) {
  const uncaught: string[] = []
  const logged: string[] = []
  page.on('pageerror', (error) => uncaught.push(String(error)))
  page.on('console', (message) => {
    if (message.type() === 'error') logged.push(`${message.text()} (${message.location().url})`)
  })
  await page.addInitScript(recordCaughtErrors)

  return async () => {
    const caught = await page.evaluate(() => caughtErrors.splice(0))
    return {
      uncaught: uncaught.splice(0),
      caught,
      logged: logged.splice(0).filter((line) => !caught.some((error) => line.startsWith(error))),
    }
  }
}

/** The error boundary and Vue log the bare error; code that handles one puts a text before it. */
function recordCaughtErrors() {
  const errors: string[] = []
  Object.assign(window, { caughtErrors: errors })
  const log = console.error
  console.error = (first: unknown, ...rest: unknown[]) => {
    if (first instanceof Error) errors.push(String(first))
    else if (typeof first !== 'string') errors.push(JSON.stringify(first))
    log(first, ...rest)
  }
}
