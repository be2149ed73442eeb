import { readFile } from '@/platform/files'
import { openLayer } from '@/platform/layers'

interface Options {
  /** Defaults to the file's name. */
  title?: string
  /** Offers to share, save and print. */
  showMenu?: boolean
}

/**
 * Shows a file above all pages. Resolves once it is visible, or when it is closed before that;
 * rejects when it cannot be opened.
 */
export async function openDocument(path: string, options: Options = {}): Promise<void> {
  const { title, showMenu = true } = options
  const file = await readFile(path)
  const name = title || file.name
  await new Promise<unknown>((resolve, reject) => {
    const props = { path, file, title: name, showMenu, onOpened: resolve, onFailed: reject }
    openLayer(name, () => import('./DocumentViewer.vue'), props).then(resolve, reject)
  })
}
