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

const packed = resolve('.cache/browser')

/** A Chromium or Chrome of this machine: the one named in CHROMIUM_PATH, else one that is installed. */
function findBrowser(): string | undefined {
  const named = process.env.CHROMIUM_PATH
  if (named) {
    if (isProgram(named)) return named
    throw new Error(`CHROMIUM_PATH names no program: ${named}`)
  }
  const folders = (process.env.PATH ?? '').split(delimiter)
  const places = folders.flatMap((folder) => names.map((name) => join(folder, name)))
  return [...places, ...macOsAndWindows].find(isProgram)
}

/** The browser of this machine, installed if there is none. */
export async function provideBrowser(): Promise<string> {
  const found = findBrowser() ?? (await findPackedChromium())
  if (found) return found
  console.log('Installing a browser…')
  const installed =
    ((await installDebianChromium()) && findBrowser()) ||
    ((await installPackedChromium()) && (await findPackedChromium()))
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

/** Linux without apt, or without the right to use it: the browser inside an npm package. */
async function installPackedChromium(): Promise<boolean> {
  if (process.platform !== 'linux' || process.arch !== 'x64') return false
  // The last version for Node 20.
  const chromium = '@sparticuz/chromium@147.0.0'
  return run('npm', 'install', '--prefix', packed, '--no-package-lock', chromium)
}

async function findPackedChromium(): Promise<string | undefined> {
  // Makes the package bring the system libraries and fonts that a bare machine lacks.
  process.env.AWS_EXECUTION_ENV ??= 'AWS_Lambda_nodejs20.x'
  try {
    return await createRequire(`${packed}/`)('@sparticuz/chromium').executablePath()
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

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK)
    return true
  } catch {
    return false
  }
}
