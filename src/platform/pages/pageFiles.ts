/** Written by scripts/build/pageFileList.ts: the files of each built page, by its path. */
type FileList = Partial<Record<string, string[]>>

/** Requests that are under way or have succeeded, by address. */
const requests = new Map<string, Promise<unknown>>()

/**
 * Brings the scripts and styles of a page into the browser's HTTP cache, to be imported from there.
 * A browser remembers a failed import until the next reload; a failed request can be sent again.
 * Resolves to false when no files are listed for the page, as always in development.
 */
export async function downloadPageFiles(path: string): Promise<boolean> {
  const address = addressOf('page-files')
  const files = address && ((await requestOnce(address, 'json')) as FileList)[path]
  if (!files) return false
  await Promise.all(files.map((file) => requestOnce(file, 'arraybuffer')))
  return true
}

/** The same for the script that imports the pages, src/pages/pageMap.ts. */
export async function downloadPageMap() {
  const address = addressOf('page-map')
  if (address) await requestOnce(address, 'arraybuffer')
}

const addressOf = (name: string) =>
  document.querySelector<HTMLMetaElement>(`meta[name=${name}]`)?.content

/** XMLHttpRequest, because `fetch` takes several turns of the event loop, each long on a busy phone. */
function requestOnce(address: string, type: XMLHttpRequestResponseType): Promise<unknown> {
  if (requests.has(address)) return requests.get(address)!
  const request = new Promise((resolve, reject) => {
    const xhr = new XMLHttpRequest()
    xhr.open('GET', address)
    xhr.responseType = type
    xhr.timeout = 60_000
    xhr.onloadend = () => {
      if (xhr.status === 200 && xhr.response) return resolve(type === 'json' && xhr.response)
      requests.delete(address)
      reject(new Error(`${address} could not be loaded`))
    }
    xhr.send()
  })
  requests.set(address, request)
  return request
}
