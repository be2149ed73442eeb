import { readFile } from '@/platform/files'
import { openLayer } from '@/platform/layers'

interface Options {
  /** The file's name unless given. */
  title?: string
  /** Offers to share, save and print. */
  showMenu?: boolean
}

/**
 * Shows a file above all pages until the teacher closes it. Resolves once it can be seen, or once the
 * teacher has closed it before; rejects when it can't be opened.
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
