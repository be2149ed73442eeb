import { randomUUID } from 'node:crypto'
import { extname } from 'node:path'
import { contentType } from '@service/core/http/contentTypes'
import type { Service } from '@service/core/service'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'

export interface StoredFile {
  /** A function makes the file when it is first read. */
  bytes: Buffer | MakeFile
  /** The download name. Without one, a browser displays the file if it can. */
  name?: string
}

/** The object storage: uploads and generated files, by the last segment of their address. */
export const storedFiles = defineTable<StoredFile>({ belongsTo: 'nobody' })

/** Stores a file and returns its address. The suffix has no dot: "jpg". */
export function storeFile(
  { state, urlOf }: Pick<Service, 'state' | 'urlOf'>,
  bytes: Buffer,
  suffix: string,
): string {
  return urlOf(addFile(state, { bytes }, suffix))
}

/** Stores a file and returns its address without the host, which is known only in a call. */
export function addFile(state: State, file: StoredFile, suffix: string): string {
  const key = newKey(suffix)
  storedFiles(state).set(key, file)
  return pathOf(key)
}

const keyOf = (address: string) => /\/storage\/(\w+\.\w+)$/.exec(address)?.[1] ?? ''

export const deleteFile = (state: State, address: string) =>
  storedFiles(state).delete(keyOf(address))

/** A stored file by its address. Nothing is ever fetched from anywhere else. */
export async function readStored(state: State, address: string) {
  const key = keyOf(address)
  const file = storedFiles(state).get(key)
  if (!file) return undefined
  if (typeof file.bytes === 'function') file.bytes = await makeOnce(file.bytes)
  return { bytes: file.bytes, type: typeOf(key), name: file.name }
}

type MakeFile = () => Promise<Buffer>

const pending = new WeakMap<MakeFile, Promise<Buffer>>()

/** Concurrent reads of a file that is being made share one promise. */
function makeOnce(make: MakeFile): Promise<Buffer> {
  const making = pending.get(make) ?? make().finally(() => pending.delete(make))
  pending.set(make, making)
  return making
}

/** Keys are random, because reading a file needs no session. */
export const newKey = (suffix: string) => `${randomUUID().replaceAll('-', '')}.${suffix}`

export const pathOf = (key: string) => `/storage/${key}`

export const typeOf = (key: string) => contentType(extname(key))
