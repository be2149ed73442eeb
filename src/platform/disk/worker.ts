import { readBytes, writeBytes } from './disk'
import type { FileError } from './FileError'

export interface WorkerRequest {
  write?: Parameters<typeof writeBytes>
  read?: string
}

export interface Reply {
  file?: Blob
  failure?: FileError['reason']
}

/** Writes run one at a time: thirty photos at once would exhaust the memory. */
let lastWrite: Promise<unknown> = Promise.resolve()

async function handleRequest({ write, read }: WorkerRequest): Promise<Blob | void> {
  if (read) return readBytes(read)
  const written = lastWrite.then(() => writeBytes(...write!))
  lastWrite = written.catch(() => {})
  return written
}

self.onmessage = async ({ data, ports: [port] }: MessageEvent<WorkerRequest>) => {
  const reply: Reply = await handleRequest(data).then(
    (file) => ({ file: file || undefined }),
    (error: FileError) => ({ failure: error.reason }),
  )
  port.postMessage(reply)
}
