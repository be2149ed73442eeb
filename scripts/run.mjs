/**
 * node scripts/run.mjs <program.ts> [arguments]
 * Installs what the lock file names and is missing, then runs a program of this repository.
 */
import { spawnSync } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { fileURLToPath, pathToFileURL } from 'node:url'

process.chdir(fileURLToPath(new URL('..', import.meta.url)))
installPackages()
endWithNpm()
process.argv.splice(1, 1)
await import('tsx')
await import(pathToFileURL(resolve(process.argv[1])).href)

function installPackages() {
  if (isInstalled()) return
  console.log('Installing packages…')
  const { status } = spawnSync('npm', ['ci', '--loglevel=error'], {
    stdio: ['ignore', 'ignore', 'inherit'],
    shell: process.platform === 'win32',
  })
  if (status === 0) return
  console.error('The packages could not be installed. Check the network, then run this again.')
  process.exit(1)
}

/** A stopped npm stops its shell but not the program in it, which would keep its port. */
function endWithNpm() {
  if (!process.env.npm_lifecycle_event) return
  const shell = process.ppid
  setInterval(() => process.ppid !== shell && process.exit(), 500).unref()
}

/** npm keeps a list of what it has installed; optional packages depend on the machine. */
function isInstalled() {
  const installed = readPackages('node_modules/.package-lock.json')
  return Object.entries(readPackages('package-lock.json')).every(
    ([path, wanted]) => !path || wanted.optional || installed[path]?.integrity === wanted.integrity,
  )
}

function readPackages(lockFile) {
  try {
    return JSON.parse(readFileSync(lockFile, 'utf8')).packages
  } catch {
    return {}
  }
}
