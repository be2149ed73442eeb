/**
 * The app's files. A path ends in the file's real name and extension, because callers read the kind
 * of a file from it.
 *
 * - `tmp/<id>/a.jpg`: pictures taken, downloads; gone when the app ends.
 * - `documents/报告.docx`: exports and whatever must survive; one file for each name.
 * - `saved/<id>/a.jpg`: copies kept until they are cleared.
 * - `drafts/<id>/a.jpg`: pictures on their way to storage, kept until they have arrived.
 */
import { onScopeDispose, ref, watch, type Ref } from 'vue'

export type Folder = 'tmp' | 'documents' | 'saved' | 'drafts'

export class FileError extends Error {
  override name = 'FileError'
  constructor(readonly reason: 'missing' | 'exists' | 'full' | 'failed') {
    super(`file:fail ${reason}`)
  }
  get errMsg() {
    return this.message
  }
}

const temporary = new Map<string, Blob>()

/** Resolves to the path once the file is on the disk. A document replaces one of the same name. */
export async function writeFile(folder: Folder, name: string, bytes: Blob): Promise<string> {
  const path = newPath(folder, name)
  await put(path, bytes, true)
  return path
}

/** Like `writeFile`, but a document of that name is left alone: the copy then fails ('exists'). */
export async function copyFile(path: string, folder: Folder, name = nameOf(path)): Promise<string> {
  const copy = newPath(folder, name)
  await put(copy, await readFile(path), false)
  return copy
}

export async function readFile(path: string): Promise<File> {
  const kept =
    temporary.get(path) ??
    (await onDisk<Kept | undefined>('readonly', (store) => store.get(path)).then(
      (entry) => entry && new Blob([entry.bytes], { type: entry.type }),
    ))
  if (!kept) throw new FileError('missing')
  return new File([kept], nameOf(path), { type: kept.type })
}

/** Nothing happens when there is no such file. */
export async function removeFile(path: string): Promise<void> {
  if (path.startsWith('tmp/')) temporary.delete(path)
  else await onDisk('readwrite', (store) => store.delete(path))
}

export async function listFiles(folder: Folder): Promise<string[]> {
  if (folder === 'tmp') return [...temporary.keys()]
  const range = IDBKeyRange.bound(`${folder}/`, `${folder}/\uffff`)
  return (await onDisk('readonly', (store) => store.getAllKeys(range))) as string[]
}

export const isFilePath = (address: string) => /^(tmp|documents|saved|drafts)\//.test(address)

/**
 * An address at which the page can show the file, freed with the component or when the path changes.
 * Addresses that are not paths (a picture already uploaded) are handed on as they are.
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
  // A name may come from what a teacher typed: it must not lead to another folder.
  const name = typedName.replace(/[/\\\u0000-\u001f]/g, '_').trim()
  const safe = /^\.*$/.test(name) ? `file${name}` : name
  if (folder === 'documents') return `${folder}/${safe}`
  return `${folder}/${Date.now().toString(36)}${(count += 1).toString(36)}/${safe}`
}

interface Kept {
  type: string
  /** Plain bytes: some phones lose a blob that is kept as such. */
  bytes: ArrayBuffer
}

async function put(path: string, file: Blob, replace: boolean) {
  if (path.startsWith('tmp/')) {
    temporary.set(path, file)
    return
  }
  const entry: Kept = { type: file.type, bytes: await file.arrayBuffer() }
  await onDisk('readwrite', (store) => (replace ? store.put(entry, path) : store.add(entry, path)))
}

let database: Promise<IDBDatabase> | undefined

function openDatabase() {
  database ??= new Promise<IDBDatabase>((resolve, reject) => {
    const opening = indexedDB.open('files', 1)
    opening.onupgradeneeded = () => opening.result.createObjectStore('files')
    opening.onerror = () => reject(opening.error)
    opening.onsuccess = () => {
      // The browser may end the connection, for instance while the app is in the background.
      opening.result.onclose = () => (database = undefined)
      resolve(opening.result)
    }
  })
  database.catch(() => (database = undefined))
  return database
}

/** Resolves when the transaction is complete, that is, when a write is safe. */
async function onDisk<T>(
  mode: IDBTransactionMode,
  act: (store: IDBObjectStore) => IDBRequest<T>,
): Promise<T> {
  try {
    const transaction = (await openDatabase()).transaction('files', mode, { durability: 'strict' })
    return await new Promise<T>((resolve, reject) => {
      const request = act(transaction.objectStore('files'))
      transaction.oncomplete = () => resolve(request.result)
      transaction.onabort = () => reject(request.error ?? transaction.error)
    })
  } catch (error) {
    const { name } = (error ?? {}) as DOMException
    if (name === 'ConstraintError') throw new FileError('exists')
    if (name === 'QuotaExceededError') throw new FileError('full')
    throw new FileError('failed')
  }
}
