import { answerCalls } from '@/platform/workerCalls'
import { readBytes, writeBytes } from './disk'
import type { FileError } from './FileError'

export interface WorkerRequest {
  write?: Parameters<typeof writeBytes>
  read?: string
}

export interface WorkerReply {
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

answerCalls<WorkerRequest, WorkerReply>((request) =>
  handleRequest(request).then(
    (file) => ({ file: file || undefined }),
    (error: FileError) => ({ failure: error.reason }),
  ),
)
