import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { accessSync, constants } from 'node:fs'
import { createRequire } from 'node:module'
import { delimiter, join, resolve } from 'node:path'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']
const macOsAndWindows = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
  'C:\\Program Files (x86)\\Microsoft\\Edge\\Application\\msedge.exe',
]

const packageFolder = resolve('.cache/browser')

/** The Chromium or Chrome named in CHROMIUM_PATH, else an installed one. */
function findBrowser(): string | undefined {
  const named = process.env.CHROMIUM_PATH
  if (named) {
    if (isExecutable(named)) return named
    throw new Error(`CHROMIUM_PATH names no program: ${named}`)
  }
  const folders = (process.env.PATH ?? '').split(delimiter)
  const places = folders.flatMap((folder) => names.map((name) => join(folder, name)))
  return [...places, ...macOsAndWindows].find(isExecutable)
}

/** The path of a browser; installs one if the machine has none. */
export async function provideBrowser(): Promise<string> {
  const found = findBrowser() ?? (await findNpmChromium())
  if (found) return found
  console.log('Installing a browser…')
  const installed =
    ((await installDebianChromium()) && findBrowser()) ||
    ((await installNpmChromium()) && (await findNpmChromium()))
  if (installed) return installed
  throw new Error(
    'There is no browser to test with. Install Chromium or Chrome, or name one in CHROMIUM_PATH.',
  )
}

async function installDebianChromium(): Promise<boolean> {
  const asRoot = process.getuid?.() === 0 ? [] : ['sudo', '-n']
  const apt = (...args: string[]) => {
    const [program, ...rest] = [...asRoot, 'env', 'DEBIAN_FRONTEND=noninteractive', 'apt-get']
    return run(program, ...rest, ...args)
  }
  await apt('update')
  // Without a Chinese font, screenshots show empty boxes.
  return apt('install', '-y', '--no-install-recommends', 'chromium', 'fonts-noto-cjk')
}

/** For Linux without apt or root: a Chromium that comes as an npm package. */
async function installNpmChromium(): Promise<boolean> {
  if (process.platform !== 'linux' || process.arch !== 'x64') return false
  // The last version for Node 20.
  const chromium = '@sparticuz/chromium@147.0.0'
  return run('npm', 'install', '--prefix', packageFolder, '--no-package-lock', chromium)
}

async function findNpmChromium(): Promise<string | undefined> {
  // Makes the package bring the system libraries and fonts that a bare machine lacks.
  process.env.AWS_EXECUTION_ENV ??= 'AWS_Lambda_nodejs20.x'
  try {
    return await createRequire(`${packageFolder}/`)('@sparticuz/chromium').executablePath()
  } catch {
    return undefined
  }
}

async function run(program: string, ...args: string[]): Promise<boolean> {
  try {
    const [status] = await once(spawn(program, args, { stdio: 'ignore' }), 'exit')
    return status === 0
  } catch {
    return false
  }
}

function isExecutable(path: string): boolean {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}
