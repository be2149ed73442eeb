import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { userKey } from '@/platform/storage'
import type { AnswerConfig } from './answerConfig'

/** A homework that is still being written, as its page will show it to the teacher. */
export interface TeacherPreviewData {
  title: string
  subject: string
  requirement: string
  className: string
  deadline: string | null
  publishTime: string
  attachFiles: AttachFile[]
  uploadAnswerConfig: AnswerConfig
}

/** The page that shows the preview removes it. */
export const teacherPreviewKey = userKey<TeacherPreviewData>('smartHomeworkTeacherPreviewData')
