import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import { toShownFiles, type ShownFile } from '@/components/attachments/attachFiles'
import { formatTime } from '@/utils/text/time'
import { readFlag } from './readFlag'

export interface WorkContent {
  /** "已阅": read, without a mark. */
  score: string
  /** See `ScoreStamp`. */
  scoreMode: string
  content: string
  files: ShownFile[]
}

/** What a pupil has handed in for the teacher to read, and what she has said about it. */
export interface Submission extends WorkContent {
  /** Tells it apart in its list. */
  key: string
  /** Empty where the service has left it out: nothing can be done with the work then. */
  answerId: string
  studentId: string
  studentName: string
  submitTime: string
  /** A text to show beside the name. */
  level: string
  isExcellent: boolean
  comments: TeacherComment[]
  isCommented: boolean
}

export interface TeacherComment {
  /** Empty where the service has left it out: the comment cannot be deleted then. */
  id: string
  /** The name of the teacher who wrote it, if the service sends one. */
  author: string
  content: string
  files: ShownFile[]
}

/** The position counts from 0. */
export function toSubmission(record: CommonWorkRecord, position: number): Submission {
  const result = fieldsOf(record.correctResult)
  const answerId = text(record.answerId)
  const studentId = text(record.studentId)
  const comments = commentsOf(record, result)
  const status = text(record.status).toUpperCase()
  return {
    key: answerId || studentId || String(position),
    answerId,
    studentId,
    studentName: text(record.studentName) || text(record.name),
    submitTime: formatTime(record.submitTime || record.createTime, 'YYYY-MM-DD HH:mm'),
    level: text(record.level),
    isExcellent: readFlag(result.isExcellent ?? record.isExcellent),
    ...workOf(record),
    comments,
    isCommented: comments.length > 0 || ['已点评', 'COMMENTED', 'REVIEWED'].includes(status),
  }
}

/** The answer with its score, which may be in the result, in the record itself or in the answer. */
export function workOf(record: CommonWorkRecord): WorkContent {
  const result = fieldsOf(record.correctResult)
  const answer = answerOf(record)
  return {
    score: firstText(result.score, record.score),
    scoreMode: firstText(result.scoreMode, record.scoreMode),
    content: firstText(result.content, record.answerContent, answer.content, answer.answerContent),
    files: firstFiles('附件', [
      result.files,
      result.attachFiles,
      record.answerAttachFiles,
      answer.files,
      answer.attachFiles,
      answer.attachments,
      answer.answerAttachFiles,
    ]),
  }
}

export const answerOf = (record: CommonWorkRecord) => fieldsOf(record.answer, 'content')

/** Those of the list; only without any, the result's single comment. */
function commentsOf(record: CommonWorkRecord, result: Fields): TeacherComment[] {
  const listed = listIn(record.comments).map((entry): TeacherComment => {
    const outer = fieldsOf(entry, 'content')
    const comment = fieldsOf(outer.comment, 'content')
    return {
      id: text(outer.id),
      author: firstText(outer.userNickname, comment.userNickname),
      content: firstText(comment.content, outer.content),
      files: firstFiles('点评附件', [
        comment.attachFiles,
        comment.files,
        outer.attachFiles,
        outer.files,
      ]),
    }
  })
  const comment = fieldsOf(result.comment, 'content')
  const single: TeacherComment = {
    // The service finds a single comment by its work, too.
    id: firstText(comment.id, record.answerId),
    author: text(comment.userNickname),
    content: firstText(comment.content, record.teacherComment),
    files: firstFiles('点评附件', [
      comment.attachFiles,
      comment.files,
      record.teacherCommentAttachFiles,
    ]),
  }
  const isFilled = ({ content, files }: TeacherComment) => content || files.length
  const filled = listed.filter(isFilled)
  return filled.length ? filled : [single].filter(isFilled)
}

type Fields = Record<string, unknown>

/**
 * The fields of a record, which may come as its JSON text. Where a plain text may stand in its place,
 * `textField` names the field that it belongs to.
 */
function fieldsOf(value: unknown, textField?: string): Fields {
  if (typeof value !== 'string') return value && typeof value === 'object' ? (value as Fields) : {}
  const parsed = parse(value)
  if (parsed && typeof parsed === 'object') return parsed as Fields
  return textField ? { [textField]: typeof parsed === 'string' ? parsed : value } : {}
}

const listIn = (value: unknown): unknown[] => {
  const list = typeof value === 'string' ? parse(value) : value
  return Array.isArray(list) ? list : []
}

function parse(json: string): unknown {
  try {
    return JSON.parse(json)
  } catch {
    return undefined
  }
}

const text = (value: unknown) => String(value ?? '').trim()
const firstText = (...values: unknown[]) => values.map(text).find(Boolean) ?? ''
const firstFiles = (kind: string, lists: unknown[]) =>
  lists.map((list) => toShownFiles(listIn(list), kind)).find((files) => files.length) ?? []
