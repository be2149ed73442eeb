import type { AttachFile } from './referenceAnswers'
import type { Flag } from './smartWorks'

/**
 * What a pupil has handed in for the teacher to read, or an excellent work of any homework. The same
 * thing may be in several places: read it with `toSubmission` or `toExcellentWork`.
 */
export interface CommonWorkRecord {
  id?: Id
  answerId?: Id
  studentId?: Id
  studentName?: string | null
  name?: string | null
  studentNo?: string | null
  /** "已点评", "COMMENTED" or "REVIEWED" once the teacher has commented on it. */
  status?: string | null
  /** A text to show beside the name. */
  level?: string | null
  submitTime?: string | null
  createTime?: string | null
  score?: Score
  scoreMode?: string | null
  isExcellent?: Flag
  answerContent?: string | null
  answerAttachFiles?: HandedInFile[] | null
  teacherComment?: string | null
  teacherCommentAttachFiles?: HandedInFile[] | null
  comments?: ListedComment[] | null
  correctResult?: OrText<CommonResult>
  answer?: OrText<CommonAnswer>
}

type Id = string | number | null
type Score = string | number | null
/** A record, or its JSON text. */
type OrText<Fields> = Fields | string | null

/** Types come in several spellings: 图片, file, SIGNATURE. */
export type HandedInFile = Partial<Omit<AttachFile, 'type'>> & {
  type?: string | null
  /** What it was before the service turned it into a picture; either name. */
  originalType?: string | null
  rawType?: string | null
}

interface CommonAnswer {
  content?: string | null
  answerContent?: string | null
  files?: HandedInFile[] | null
  attachFiles?: HandedInFile[] | null
  attachments?: HandedInFile[] | null
  answerAttachFiles?: HandedInFile[] | null
  /** The pages of homework that AI grades. */
  userImgAnswerList?: unknown
}

interface CommonResult {
  score?: Score
  scoreMode?: string | null
  isExcellent?: Flag
  content?: string | null
  files?: HandedInFile[] | null
  attachFiles?: HandedInFile[] | null
  comment?: OrText<CommentRecord>
}

interface CommentRecord {
  id?: Id
  content?: string | null
  attachFiles?: HandedInFile[] | null
  files?: HandedInFile[] | null
  userNickname?: string | null
  createTime?: string | null
}

interface ListedComment extends CommentRecord {
  answerId?: Id
  comment?: OrText<CommentRecord>
}
