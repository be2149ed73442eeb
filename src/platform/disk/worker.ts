import { readBytes, writeBytes } from './disk'
import type { FileError } from './FileError'

export interface Order {
  write?: Parameters<typeof writeBytes>
  read?: string
}

export interface Reply {
  file?: Blob
  failure?: FileError['reason']
}

/** Writes run one at a time: thirty photos at once would exhaust the memory. */
let lastWrite: Promise<unknown> = Promise.resolve()

async function carryOut({ write, read }: Order): Promise<Blob | void> {
  if (read) return readBytes(read)
  const written = lastWrite.then(() => writeBytes(...write!))
  lastWrite = written.catch(() => {})
  return written
}

self.onmessage = async ({ data, ports: [port] }: MessageEvent<Order>) => {
  const reply: Reply = await carryOut(data).then(
    (file) => ({ file: file || undefined }),
    (error: FileError) => ({ failure: error.reason }),
  )
  port.postMessage(reply)
}
