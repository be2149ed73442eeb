/**
 * npm test                              everything
 * npm test -- e2e/account               only the named test files or journeys
 * npm test -- e2e/everyPage -t essays   only those of their tests whose titles match
 */
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdirSync, rmSync } from 'node:fs'
import { text } from 'node:stream/consumers'
import { parseArgs } from 'node:util'
import { provideBrowser } from './browser'
import { findUnmatched, readResults, type Results } from './test/results'

const started = Date.now()
const { values: options, positionals: named } = parseArgs({
  options: { title: { type: 'string', short: 't' } },
  allowPositionals: true,
})
const journeys = named.filter((file) => /\be2e\b|\.journey\b/.test(file))
const unitTests = named.filter((file) => !journeys.includes(file))
const isWhole = named.length === 0
const colors = process.stdout.isTTY ? { FORCE_COLOR: '1' } : { NO_COLOR: '1' }

const counts = await Promise.all([
  ...(isWhole ? ['types', 'lint', 'format:check'].map(check) : []),
  ...(isWhole || unitTests.length > 0 ? [runTests('unit', unitTests)] : []),
])
// The journeys run last and alone: on a busy machine they could time out.
if (isWhole || journeys.length > 0) counts.push(await runJourneys())
const passed = sum(counts.map((count) => count.passed))
const failed = sum(counts.map((count) => count.failed))
const unsteady = counts.flatMap((count) => count.unsteady)
if (unsteady.length > 0) {
  console.log(`\nUnsteady: these passed only at the second try. Mend them.`)
  for (const journey of unsteady) console.log(`  ${journey}`)
}
console.log(`\nin ${seconds(started)}`)
console.log(`${passed} passed, ${failed} failed`)
process.exit(failed > 0 ? 1 : 0)

async function runJourneys(): Promise<Results> {
  const [build, browser] = await Promise.all([
    check('build'),
    provideBrowser().catch((error: Error) => {
      console.log(`✗ browser  ${error.message}`)
    }),
  ])
  if (build.failed || !browser) return { ...build, failed: build.failed + 1 }
  // The service lives in its teachers' time zone: else homework published now is still to come.
  const env = { CHROMIUM_PATH: browser, TZ: 'Asia/Shanghai' }
  const result = await runTests('journeys', journeys, env)
  return { ...result, passed: build.passed + result.passed }
}

/** A script of package.json that passes or fails as a whole. */
async function check(script: string): Promise<Results> {
  const start = Date.now()
  const { ok, output } = await run(script)
  report(script, ok, start, output)
  return { passed: Number(ok), failed: Number(!ok), unsteady: [] }
}

/** A script of package.json that runs Vitest; its tests are counted one by one. */
async function runTests(script: string, files: string[], env = {}): Promise<Results> {
  const start = Date.now()
  const file = `.cache/tests/${script}.json`
  mkdirSync('.cache/tests', { recursive: true })
  rmSync(file, { force: true })
  const reporters = ['--reporter=minimal', '--reporter=json', `--outputFile.json=${file}`]
  const filters = options.title ? [...files, '-t', options.title] : files
  const { ok, output } = await run(script, [...filters, '--silent=passed-only', ...reporters], env)
  const count = readResults(file)
  const unmatched = findUnmatched(file, files).map((name) => `No test file has run for "${name}"`)
  count.failed += unmatched.length
  // A runner that crashed, or found nothing to run, has not passed.
  if (count.failed === 0 && (!ok || count.passed === 0)) count.failed = 1
  report(
    `${script} (${count.passed})`,
    count.failed === 0,
    start,
    [output, ...unmatched].join('\n'),
  )
  return count
}

async function run(script: string, args: string[] = [], env = {}) {
  const child = spawn('npm', ['run', '--silent', script, '--', ...args], {
    env: { ...process.env, ...colors, ...env },
    stdio: ['ignore', 'pipe', 'pipe'],
    shell: process.platform === 'win32',
  })
  const [stdout, stderr, [status]] = await Promise.all([
    text(child.stdout),
    text(child.stderr),
    once(child, 'close'),
  ])
  return { ok: status === 0, output: stdout + stderr }
}

function report(name: string, ok: boolean, start: number, output: string) {
  if (!ok) console.log(`\n${output.trim()}\n`)
  console.log(`${ok ? '✓' : '✗'} ${name}  ${seconds(start)}`)
}

function seconds(start: number) {
  return `${((Date.now() - start) / 1000).toFixed(1)} s`
}

function sum(numbers: number[]) {
  return numbers.reduce((total, number) => total + number, 0)
}
