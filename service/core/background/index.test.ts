// @vitest-environment node
import { writeFile, rm, mkdtemp } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { expect, it } from 'vitest'
import { createBackgroundProcess } from '.'

// The slow job is still waiting when the other ends the process, so both are left unanswered. Each
// is then run again alone: the crash fails a second time and is rejected, the doubling succeeds.
it('finishes the other jobs when one crashes the process', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'background-'))
  const file = join(folder, 'jobs.mjs')
  await writeFile(
    file,
    `export const double = (n) => new Promise((done) => setTimeout(done, 50, 2 * n))
     export const crash = () => process.exit(1)`,
  )
  const inBackground = createBackgroundProcess()
  const jobs = inBackground<{ double(n: number): number; crash(): void }>(pathToFileURL(file))
  const doubled = jobs.double(2)
  await expect(jobs.crash()).rejects.toThrow('ended without an answer')
  expect(await doubled.catch((error) => error.message)).toBe(4)
  // A later call starts a new process after the second crash.
  expect(await jobs.double(3)).toBe(6)
  await rm(folder, { recursive: true })
})
