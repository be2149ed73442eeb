import { editPicture, type Edit, type Source } from './edit'

export interface WorkerRequest {
  source: Source
  edit: Edit
}

export type WorkerReply = { picture: Blob } | { error: string }

self.onmessage = async ({ data: { source, edit } }: MessageEvent<WorkerRequest>) => {
  const reply: WorkerReply = await editPicture(source, edit).then(
    (picture) => ({ picture }),
    (error: Error) => ({ error: error.message }),
  )
  self.postMessage(reply)
}
