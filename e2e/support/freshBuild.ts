import { execFileSync } from 'node:child_process'
import { readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'

/** What the built app is made of. */
const folders = ['src', 'public', 'scripts/build']
const files = ['index.html', 'vite.config.ts', 'package-lock.json']

/** Journeys open the built app, which would not show what has changed since. */
export function buildIfOutdated() {
  const builtAt = statSync('dist/index.html', { throwIfNoEntry: false })?.mtimeMs ?? 0
  // A folder changes when a file in it is deleted.
  const inFolders = folders.flatMap((folder) =>
    ['', ...readdirSync(folder, { recursive: true, encoding: 'utf8' })].map((path) =>
      join(folder, path),
    ),
  )
  if (![...files, ...inFolders].some((path) => statSync(path).mtimeMs > builtAt)) return
  console.log('Building the app: its sources have changed')
  // Vite builds another app where NODE_ENV is "test".
  const env = { ...process.env, NODE_ENV: 'production' }
  const options = { env, stdio: 'inherit' } as const
  execFileSync(
    process.execPath,
    ['node_modules/vite/bin/vite.js', 'build', '--logLevel', 'error'],
    options,
  )
}
