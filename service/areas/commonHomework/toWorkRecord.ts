/*
 * Turns a stored work into the record that lists send, together with its homework's deadline and
 * its comments. Files, comments and lateness are worked out once, and then the work's shape picks
 * one of three layouts. Only the current layout carries all comments; the older two show the first
 * at most.
 */
import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import type { Service } from '@service/core/service'
import { allHomework } from '@service/school/homework/homework'
import { attachmentsWithHost } from '@service/school/works/attachments'
import { teachers } from '@service/school/teachers'
import { workComments, type CommonWork } from './records'

/**
 * A work as the lists have it. Like the real service, this one sends older works in other shapes:
 * "flat" has everything in the record itself, "text" has the parts as JSON text.
 */
export function toWorkRecord(call: Service, work: CommonWork): CommonWorkRecord {
  const { id, pupilId, name, content, scoreMode, score, isExcellent, createTime } = work
  // Marked files take the place of the images, while recordings and other files are kept from the
  // original. A work with an image and a sound thus sends the marked image and the same sound.
  // Without marked files this is undefined, and the original files are used.
  const marked = work.markedFiles && [
    ...work.markedFiles,
    ...work.files.filter(({ type }) => type !== 'IMAGE'),
  ]
  const files = attachmentsWithHost(call, marked ?? work.files)
  const isReviewed = work.status === 'Commented'
  const comments = workComments(call.state)
    .filter(({ workId }) => workId === id)
    .map((comment) => ({
      id: comment.id,
      userNickname: teachers(call.state).get(comment.teacherId)!.nickName,
      createTime: comment.createTime,
      content: comment.content,
      attachFiles: attachmentsWithHost(call, comment.attachFiles),
    }))
  const [comment] = comments
  const { deadline } = allHomework(call.state).get(work.homeworkId)!
  // Both times are text with the largest unit first, so comparing the strings compares the times.
  // A work handed in exactly at the deadline isn't late, and without a deadline none is.
  const level = deadline && createTime > deadline ? '补交' : undefined
  const record = { answerId: id, studentId: pupilId, studentName: name, level }

  if (work.shape === 'flat') {
    return {
      ...record,
      status: isReviewed ? '已点评' : '待点评',
      submitTime: createTime.replace(' ', 'T'),
      score,
      scoreMode,
      isExcellent: isExcellent ? '1' : 0,
      answerContent: content,
      answerAttachFiles: files.map((file) => ({ ...file, type: oldTypes[file.type!] })),
      teacherComment: comment?.content,
      teacherCommentAttachFiles: comment?.attachFiles,
    }
  }

  const answer = { content, files }
  // The result depends on the status and not on the score, as a work keeps its score after its
  // last comment is deleted.
  const result = isReviewed ? { ...answer, score, scoreMode, isExcellent, comment } : null
  const common = { id, ...record, status: work.status, submitTime: createTime, isExcellent }
  // A missing result stays null here and doesn't become the text "null".
  if (work.shape === 'text') {
    return {
      ...common,
      answer: JSON.stringify(answer),
      correctResult: result && JSON.stringify(result),
    }
  }
  return {
    ...common,
    answer,
    correctResult: result,
    comments: comments.map(({ content, attachFiles, ...others }) => ({
      ...others,
      answerId: id,
      comment: { content, attachFiles },
    })),
  }
}

/**
 * The names that file types have in the flat shape only.
 */
const oldTypes: Record<string, string> = {
  IMAGE: '图片',
  AUDIO: 'audio',
  VIDEO: '视频',
  ELECTRONIC_FILE: 'file',
  SIGNATURE: '签名',
}
