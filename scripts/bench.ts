/**
 * npm run bench                how fast the built app is, here and on a slow phone
 * npm run bench -- photos      one question only: start, works, essay or photos
 */
import { chromium } from 'playwright-core'
import { build } from 'vite'
import { startServer, type LocalServer } from '@service/server'
import { essay } from './bench/essay'
import { openPhone, type Figures, type Question } from './bench/phone'
import { photos } from './bench/photos'
import { start } from './bench/start'
import { works } from './bench/works'
import { provideBrowser } from './browser'

const questions: Record<string, Question> = { start, works, essay, photos }
const named = process.argv.slice(2)
const chosen = named.length ? named : Object.keys(questions)

await build({ logLevel: 'error' })
const browser = await chromium.launch({ executablePath: await provideBrowser() })
const rows: Array<[what: string, here: number, slowPhone: number]> = []
for (const name of chosen) {
  const here = await medians(questions[name], false)
  const slowPhone = await medians(questions[name], true)
  for (const what in here) rows.push([what, here[what], slowPhone[what]])
}
await browser.close()

print('Built app, medians', 'this machine', 'slow phone')
for (const row of rows) print(...row)

async function medians({ seed, runs, measure }: Question, isSlow: boolean): Promise<Figures> {
  const server = await startServer({ app: 'built', seed })
  await warmUp(server)
  const results: Figures[] = []
  for (let run = 0; run < runs; run += 1) {
    const phone = await openPhone(browser, server, isSlow)
    results.push(await measure(phone))
    await phone.page.context().close()
  }
  await server.close()
  return Object.fromEntries(
    Object.keys(results[0]).map((what) => {
      const values = results.map((result) => result[what]).sort((a, b) => a - b)
      return [what, values[Math.floor(values.length / 2)]]
    }),
  )
}

/** The server compresses a file when it is first asked for. */
async function warmUp(server: LocalServer) {
  const { page } = await openPhone(browser, server, false)
  await page.goto(server.url, { waitUntil: 'networkidle' })
  await page.context().close()
}

function print(what: string, ...values: unknown[]) {
  console.log(what.padEnd(36) + values.map((value) => String(value).padStart(14)).join(''))
}
