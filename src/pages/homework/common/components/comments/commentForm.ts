import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import type { RecordComment } from '@/api/smartGrading/teacherComments'
import { normaliseVoiceDuration } from '@/components/attachments/attachFiles'
import type { Submission, TeacherComment } from '@/components/smartGrading/submission'
import { isSame } from '@/utils/mergeEdits'
import { markOf, newMark, type Mark } from './marks'

interface Marks {
  mark: Mark
  isExcellent: boolean
}

/** What the teacher says about one work, or about many at once. */
export interface CommentForm extends Marks {
  /** Those that the work had before. */
  former: Marks
  text: string
  /** Pictures and recordings, once they are uploaded. */
  files: AttachFile[]
}

const marksOf = (submission?: Submission): Marks => ({
  mark: submission ? markOf(submission) : newMark(),
  isExcellent: submission?.isExcellent ?? false,
})

/** A work keeps its mark until that is changed; what is said about it is always new. */
export const newComment = (submission?: Submission): CommentForm => ({
  ...marksOf(submission),
  former: marksOf(submission),
  text: '',
  files: [],
})

/** Whether a comment of the work is the one in the form. A mark alone is none. */
export const saysSame = ({ content, files }: TeacherComment, form: CommentForm) =>
  content === form.text.trim() && files.length === form.files.length

/** With the marks that the work has by now, where she has not changed them: a colleague may have. */
export function withLatestMarks(form: CommentForm, submission?: Submission): CommentForm {
  const { former } = form
  const latest = marksOf(submission)
  return {
    ...form,
    mark: isSame(form.mark, former.mark) ? latest.mark : form.mark,
    isExcellent: form.isExcellent === former.isExcellent ? latest.isExcellent : form.isExcellent,
    former: latest,
  }
}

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
