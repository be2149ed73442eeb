import type { Component } from 'vue'

/** What a page needs beyond the first load. Listed by scripts/build/pageFileList.ts. */
interface PageFiles {
  /** The page's own script comes last. */
  scripts: string[]
  styles: string[]
}

/** The files of all pages, as JSON; there is no such list in development. */
export const pageFileList = () => document.getElementById('page-files')?.textContent

/**
 * Imports a page of the built app; resolves to undefined when it has no such page. The files are
 * first downloaded into the HTTP cache, because a browser remembers a failed import until the next
 * reload, while a failed request can be sent again.
 */
export async function importBuiltPage(path: string): Promise<Component | undefined> {
  const list = JSON.parse(pageFileList()!) as Partial<Record<string, PageFiles>>
  if (!list[path]) return undefined
  const { scripts, styles } = list[path]
  await Promise.all([...scripts, ...styles].map(download))
  // Without the links, the browser would find the imported scripts one level at a time.
  for (const file of scripts) addLink('modulepreload', file).catch(() => {})
  const [page] = await Promise.all([
    import(/* @vite-ignore */ scripts[scripts.length - 1]),
    ...styles.map((file) => addLink('stylesheet', file)),
  ])
  return page.default
}

/** XMLHttpRequest, because `fetch` takes several turns of the event loop, each long on a busy phone. */
const download = (address: string) =>
  once(`download ${address}`, (resolve, reject) => {
    const xhr = new XMLHttpRequest()
    xhr.open('GET', address)
    xhr.responseType = 'arraybuffer'
    xhr.timeout = 60_000
    xhr.onloadend = () => (xhr.status === 200 && xhr.response ? resolve() : reject())
    xhr.send()
  })

const addLink = (rel: string, href: string) =>
  once(`${rel} ${href}`, (resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel, href, crossOrigin: '' })
    link.onload = () => resolve()
    link.onerror = () => {
      link.remove()
      reject()
    }
    // The bundler's own loader links shared files too, for the camera or a viewer. Its link may be
    // stalled or have failed, so it only decides the place in the order of styles.
    const bundlerLink = document.querySelector(`link[rel=${rel}][href$="${href}"]`)
    if (bundlerLink) bundlerLink.after(link)
    else document.head.append(link)
  })

const steps = new Map<string, Promise<void>>()

/** Pages share files: a step that is under way or done is not repeated. A failed one is. */
function once(name: string, run: (resolve: () => void, reject: () => void) => void) {
  if (!steps.has(name)) {
    const step = new Promise<void>(run).catch(() => {
      steps.delete(name)
      throw new Error(`Failed: ${name}`)
    })
    steps.set(name, step)
  }
  return steps.get(name)!
}
