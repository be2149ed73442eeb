import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { RecordComment } from '@/api/smartGrading/teacherComments'
import { normaliseVoiceDuration } from '@/components/attachments/attachFiles'
import type { Submission } from '@/components/smartGrading/submission'
import { markOf, newMark, type Mark } from './marks'

/** What the teacher says about one work, or about many at once. */
export interface CommentForm {
  mark: Mark
  isExcellent: boolean
  text: string
  /** Pictures and recordings, once they are uploaded. */
  files: AttachFile[]
}

/** A work keeps its mark until that is changed; what is said about it is always new. */
export const newComment = (submission?: Submission): CommentForm => ({
  mark: submission ? markOf(submission) : newMark(),
  isExcellent: submission?.isExcellent ?? false,
  text: '',
  files: [],
})

export const toRecordComment = ({
  mark,
  isExcellent,
  text,
  files,
}: CommentForm): RecordComment => ({
  scoreMode: mark.scoreMode,
  score: mark.score.trim().replace(/\.$/, ''),
  comment: { content: text.trim(), attachFiles: toCommentFiles(files) },
  isExcellent,
})

/** The attachments of a comment, with the fields that the service wants. */
export const toCommentFiles = (files: AttachFile[]): AttachFile[] =>
  files.map(({ url, name, type, width, height, duration }) => ({
    url,
    name,
    type,
    width: width || 0,
    height: height || 0,
    ...(type === 'AUDIO' && { duration: normaliseVoiceDuration(duration) }),
  }))
