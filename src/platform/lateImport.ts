import { createQueue } from './createQueue'
import { MissingFileError, reloadIfReplaced } from './release'

/*
 * Loads whatever is not part of the first load: pages, camera, viewers, heavy libraries. In the
 * built app every `import()` ends up here: see scripts/build/lateImports.ts.
 */

/** Imports that somebody waits for, as opposed to preloads. */
const awaited = new Set<Promise<unknown>>()
let isPreload = false

/** Calls `start`, whose imports are preloads or not: a preload gives way to what a tap needs. */
export function startImport<T>(start: () => T, options: { isPreload: boolean }): T {
  isPreload = options.isPreload
  try {
    return start()
  } finally {
    isPreload = false
  }
}

/** Imports a module that needs these files, its own script among them. */
export async function lateImport<T>(importModule: () => Promise<T>, files: string[] = []) {
  if (isPreload) return importWithFiles(importModule, files, downloadInBackground)
  const job = importWithFiles(importModule, files, download)
  awaited.add(job)
  try {
    return await job.finally(() => awaited.delete(job))
  } catch (error) {
    await reloadIfReplaced(error)
    throw error
  }
}

/**
 * First downloads the files into the HTTP cache, because most browsers remember a failed import
 * until the next reload, while a failed request can be sent again.
 */
async function importWithFiles<T>(
  importModule: () => Promise<T>,
  files: string[],
  fetchFile: typeof download,
): Promise<T> {
  const addresses = files.map((file) => import.meta.env.BASE_URL + file)
  const missing = addresses.filter((address) => !firstLoad.has(address))
  await Promise.all(missing.map(fetchFile))
  const styles = missing.filter((address) => address.endsWith('.css'))
  // Without the links, the browser would find the imported scripts one level at a time.
  for (const address of missing) {
    if (!styles.includes(address)) addLink('modulepreload', address).catch(() => {})
  }
  const [module] = await Promise.all([
    importModule(),
    ...styles.map((address) => addLink('stylesheet', address)),
  ])
  return module
}

const firstLoad = new Set(
  [...document.querySelectorAll('script[src], link[href]')].map(
    (element) => element.getAttribute('src') ?? element.getAttribute('href'),
  ),
)

/** Browsers open six connections to a host: some stay free for what a tap needs. */
const backgroundQueue = createQueue(4)

const downloadInBackground = (address: string) =>
  backgroundQueue(async () => {
    await Promise.allSettled(awaited)
    await download(address)
  })

/** Seconds without a byte in any download after which the connection counts as lost. */
const longestSilence = 8
let signsOfLife = 0

/** XMLHttpRequest, because `fetch` takes several turns of the event loop, each long on a busy phone. */
const download = (address: string) =>
  once(`download ${address}`, (resolve, reject) => {
    const xhr = new XMLHttpRequest()
    let [silence, lastSign] = [0, signsOfLife]
    // Counted in ticks, which stop while the phone sleeps.
    const timer = setInterval(() => {
      silence = lastSign === signsOfLife ? silence + 1 : 0
      lastSign = signsOfLife
      if (silence >= longestSilence) xhr.abort()
    }, 1000)
    xhr.open('GET', address)
    xhr.responseType = 'arraybuffer'
    xhr.onprogress = () => (signsOfLife += 1)
    xhr.onloadend = () => {
      clearInterval(timer)
      signsOfLife += 1
      if (xhr.status === 200 && xhr.response && !isWebPage(xhr)) resolve()
      else reject(isMissing(xhr) ? new MissingFileError(address) : undefined)
    }
    xhr.send()
  })

/** Many hosts answer the address of a missing file with the app's document. */
const isWebPage = (xhr: XMLHttpRequest) =>
  xhr.getResponseHeader('content-type')?.startsWith('text/html')
const isMissing = (xhr: XMLHttpRequest) =>
  (xhr.status === 200 && isWebPage(xhr)) || (xhr.status >= 400 && xhr.status < 500)

const addLink = (rel: string, href: string) =>
  once(`${rel} ${href}`, (resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel, href, crossOrigin: '' })
    link.onload = () => resolve()
    link.onerror = () => {
      link.remove()
      reject()
    }
    document.head.append(link)
  })

const steps = new Map<string, Promise<void>>()

/** Modules share files: a step that is under way or done is not repeated. A failed one is. */
function once(name: string, run: (resolve: () => void, reject: (error?: Error) => void) => void) {
  if (!steps.has(name)) {
    const step = new Promise<void>(run).catch((error) => {
      steps.delete(name)
      throw error ?? new Error(`Failed: ${name}`)
    })
    steps.set(name, step)
  }
  return steps.get(name)!
}
