/*
 * Runs the real Vitest on two small files in a temporary folder, then checks what the two readers
 * make of the JSON report it leaves.
 */
import { spawnSync } from 'node:child_process'
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, it, onTestFinished } from 'vitest'
import { findUnmatched, readResults } from './results'

it('counts a real run, and names the test that passed only when retried', () => {
  const folder = mkdtempSync(join(tmpdir(), 'results-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  writeFileSync(join(folder, 'broken.test.js'), 'throw new Error()')
  writeFileSync(
    join(folder, 'sample.test.js'),
    `let tries = 0
     it('steady', () => {})
     it('wobbles', () => expect(++tries, 'first try').toBe(2))
     it('fails', () => expect.fail())`,
  )
  const report = join(folder, 'report.json')
  const options = ['--globals', '--retry=1', '--reporter=json', `--outputFile=${report}`]
  spawnSync(process.execPath, [
    'node_modules/vitest/vitest.mjs',
    'run',
    '--root',
    folder,
    ...options,
  ])

  // Passed are "steady" and "wobbles"; failed are "fails" and broken.test.js, which throws while
  // loading and so counts without a failed test.
  expect(readResults(report)).toEqual({
    passed: 2,
    failed: 2,
    unsteady: [expect.stringMatching(/sample\.test\.js: wobbles\n.*first try: expected 1 to be 2/)],
  })
  // Case and a leading "./" make no difference, so only the misspelt name is left.
  expect(findUnmatched(report, ['Sample.test', './broken', 'smaple'])).toEqual(['smaple'])
})
