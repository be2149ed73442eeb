import { randomBytes } from 'node:crypto'
import { extname } from 'node:path'
import { contentType } from '@service/core/http/contentTypes'
import type { State } from '@service/state'

/** The object storage: whatever teachers upload and the service makes for them. */
export interface Storage {
  /** By key, the last part of a file's address. */
  files: Map<string, StoredFile>
  /** Signs upload forms and addresses; every instance has its own. */
  secret: Buffer
}

export interface StoredFile {
  /** A function makes the file when it is first read. */
  bytes: Buffer | Make
  /** What a browser calls the file when it saves it; without one it shows what it can. */
  name?: string
}

type Stored = Pick<State, 'storage'>

export const createStorage = (): Storage => ({ files: new Map(), secret: randomBytes(32) })

/** Stores a file and gives its address. The suffix comes without a dot: "jpg". */
export function storeFile(
  { state, origin }: { state: Stored; origin: string },
  bytes: Buffer,
  suffix: string,
): string {
  return origin + keepFile(state, { bytes }, suffix)
}

/** The same for files that the service keeps for later: their address has no host yet. */
export function keepFile({ storage }: Stored, file: StoredFile, suffix: string): string {
  const key = newKey(suffix)
  storage.files.set(key, file)
  return addressOf('', key)
}

/** A stored file by its address. Nothing is ever fetched from anywhere else. */
export async function readStored({ storage }: Stored, address: string) {
  const [, key = ''] = /\/storage\/(\w+\.\w+)$/.exec(address) ?? []
  const file = storage.files.get(key)
  if (!file) return undefined
  if (typeof file.bytes === 'function') file.bytes = await makeOnce(file.bytes)
  return { bytes: file.bytes, type: typeOf(key), name: file.name }
}

type Make = () => Promise<Buffer>

const underWay = new WeakMap<Make, Promise<Buffer>>()

/** Whoever asks for a file that is just being made waits for the same one. */
function makeOnce(make: Make): Promise<Buffer> {
  const making = underWay.get(make) ?? make().finally(() => underWay.delete(make))
  underWay.set(make, making)
  return making
}

/** Keys can't be guessed: whoever knows an address may read the file. */
export const newKey = (suffix: string) => `${randomBytes(16).toString('hex')}.${suffix}`

export const addressOf = (origin: string, key: string) => `${origin}/storage/${key}`

export const typeOf = (key: string) => contentType(extname(key))
