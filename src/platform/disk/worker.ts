/*
 * Runs disk reads and writes requested from another thread, and replies with the file or the
 * reason for failure.
 */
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

const handleRequest = ({ write, read }: WorkerRequest): Promise<Blob | void> =>
  read ? readBytes(read) : writeBytes(...write!)

// Cloning an error between threads drops its own fields, so only `reason` is sent.
answerCalls<WorkerRequest, WorkerReply>((request) =>
  handleRequest(request).then(
    (file) => ({ file: file || undefined }),
    (error: FileError) => ({ failure: error.reason }),
  ),
)
