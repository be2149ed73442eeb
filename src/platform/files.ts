/**
 * The app's files. A path ends in the file's real name and extension, because callers read the file
 * type from it.
 *
 * `tmp/<id>/a.jpg`: photos and downloads, in memory until the app closes.
 *
 * `documents/报告.docx`: exports, one for each name, until `removeDocuments`.
 *
 * `saved/<id>/a.jpg`: copies that stay until they are cleared.
 *
 * `drafts/<id>/a.jpg`: pictures that are not uploaded yet.
 */
import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { runTransaction } from './disk/disk'
import { FileError } from './disk/FileError'
import { readBytes, writeBytes } from './disk/workerClient'
import { userKey } from './storage'
import { finishBeforeReload } from './unfinishedWork'

export { FileError }
export type Folder = 'tmp' | 'documents' | 'saved' | 'drafts'

const temporary = new Map<string, Blob>()

/** Resolves to the path once the file is on the disk. A document replaces one of the same name. */
export async function writeFile(folder: Folder, name: string, bytes: Blob): Promise<string> {
  const path = newPath(folder, name)
  await put(path, bytes, true)
  return path
}

/** Unlike `writeFile`, this never replaces a document of the same name: it fails with 'exists'. */
export async function createFile(folder: Folder, name: string, bytes: Blob): Promise<string> {
  const path = newPath(folder, name)
  await put(path, bytes, false)
  return path
}

/** As `createFile`. */
export const copyFile = async (path: string, folder: Folder, name = nameOf(path)) =>
  createFile(folder, name, await readFile(path))

export async function readFile(path: string): Promise<File> {
  const blob = temporary.get(path) ?? (await readBytes(path))
  if (!blob) throw new FileError('missing')
  return new File([blob], nameOf(path), { type: blob.type })
}

/** Nothing happens when there is no such file. */
export async function removeFile(path: string): Promise<void> {
  if (path.startsWith('tmp/')) temporary.delete(path)
  else await runTransaction('readwrite', (store) => store.delete(path))
}

export async function listFiles(folder: Folder): Promise<string[]> {
  if (folder === 'tmp') return [...temporary.keys()]
  const range = IDBKeyRange.bound(`${folder}/`, `${folder}/\uffff`)
  return (await runTransaction('readonly', (store) => store.getAllKeys(range))) as string[]
}

/** When each document was written: the disk tells that only with all its bytes. */
const writtenKey = userKey<Record<string, number>>('documentsWritten')

/** Removes the documents that were written before `time`. Of others, the time counts from now on. */
export async function removeDocuments(time: number): Promise<void> {
  const written = writtenKey.get() ?? {}
  const kept: typeof written = {}
  for (const path of await listFiles('documents')) {
    const since = written[path] ?? Date.now()
    if (since < time) await removeFile(path)
    else kept[path] = since
  }
  if (Object.keys(kept).length) writtenKey.set(kept)
  else writtenKey.remove()
}

export const isFilePath = (address: string) => /^(tmp|documents|saved|drafts)\//.test(address)

/**
 * An object URL for a file, revoked when the path changes or the component unmounts. A value that
 * is already a URL (an uploaded picture) is passed through.
 */
export function useFileUrl(path: () => string | undefined): Ref<string | undefined> {
  const url = ref<string>()
  let shown: string | undefined
  function free() {
    if (shown) URL.revokeObjectURL(shown)
    shown = undefined
  }
  watch(
    path,
    async (wanted) => {
      free()
      url.value = wanted && !isFilePath(wanted) ? wanted : undefined
      if (!wanted || url.value) return
      const file = await readFile(wanted).catch(() => undefined)
      if (file && wanted === path()) url.value = shown = URL.createObjectURL(file)
    },
    { immediate: true },
  )
  onScopeDispose(free)
  return url
}

const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1)

let count = 0

function newPath(folder: Folder, typedName: string) {
  // A name may come from what a teacher typed: it must not lead to another folder, and every system
  // that the file is passed on to must accept it.
  const name = typedName.replace(/[\\/:*?"<>|\u0000-\u001f]/g, '_').trim()
  const safe = /^\.*$/.test(name) ? `file${name}` : name
  if (folder === 'documents') return `${folder}/${safe}`
  return `${folder}/${Date.now().toString(36)}${(count += 1).toString(36)}/${safe}`
}

async function put(path: string, file: Blob, replace: boolean) {
  if (path.startsWith('tmp/')) temporary.set(path, file)
  else await finishBeforeReload(writeBytes(path, file, replace))
  if (path.startsWith('documents/')) writtenKey.set({ ...writtenKey.get(), [path]: Date.now() })
}
