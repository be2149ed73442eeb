import { createQueue } from '@/platform/createQueue'
import { FileError } from './FileError'

interface StoredFile {
  type: string
  /** An ArrayBuffer, because some phones lose Blobs stored in IndexedDB. */
  bytes: ArrayBuffer
}

/** Writes run one at a time: thirty photos at once would exhaust the memory. */
const writeQueue = createQueue()

/** Resolves once the file is durably written. */
export const writeBytes = (path: string, file: Blob, replace: boolean): Promise<void> =>
  writeQueue(async () => {
    const entry: StoredFile = { type: file.type, bytes: await file.arrayBuffer() }
    await runTransaction('readwrite', (store) =>
      replace ? store.put(entry, path) : store.add(entry, path),
    )
  })

export async function readBytes(path: string): Promise<Blob | undefined> {
  const entry = await runTransaction<StoredFile | undefined>('readonly', (store) => store.get(path))
  return entry && new Blob([entry.bytes], { type: entry.type })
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

/** Resolves when the transaction is complete, so a write is durable by then. */
export async function runTransaction<T>(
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
