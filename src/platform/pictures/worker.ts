/*
 * Answers requests from the page with the edited picture or the error's message.
 */
import { answerCalls } from '@/platform/workerCalls'
import { editPicture, type Edit, type Source } from './edit'

export interface WorkerRequest {
  source: Source
  edit: Edit
}

export type WorkerReply = { picture: Blob } | { error: string }

// A failed edit is still a reply: without one, `processPictureNow` would edit the picture again on
// the page.
answerCalls<WorkerRequest, WorkerReply>(({ source, edit }) =>
  editPicture(source, edit).then(
    (picture) => ({ picture }),
    (error: Error) => ({ error: error.message }),
  ),
)
