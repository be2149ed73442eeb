import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { findBrowser, packageFolder } from '@service/core/browser/findBrowser'

/** The path of a browser; installs one if the machine has none. */
export async function provideBrowser(): Promise<string> {
  const found = await findBrowser()
  if (found) return found
  console.log('Installing a browser…')
  for (const install of [installDebianChromium, installNpmChromium]) {
    const installed = (await install()) && (await findBrowser())
    if (installed) return installed
  }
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

async function run(program: string, ...args: string[]): Promise<boolean> {
  try {
    const [status] = await once(spawn(program, args, { stdio: 'ignore' }), 'exit')
    return status === 0
  } catch {
    return false
  }
}
