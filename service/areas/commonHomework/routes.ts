/*
 * Lets a teacher create homework for classes, hand in a pupil's work, score and comment on works,
 * and keep quick comments. A review lies in two places: the work holds its score and status, while
 * comments are records of their own that point to the work by workId. Both routes that add
 * comments go through addComment, and deleting the last comment sets the work's status back. Input
 * is read and refused before the first write, so a refused call changes nothing.
 */
import type { CommentContent, RecordComment, ScoreMode } from '@/api/smartGrading/teacherComments'
import type { CommonWork as NewWork, NewCommonHomework } from '@/api/smartGrading/commonHomework'
import { localTime } from '@service/core/clock'
import type { Fields } from '@service/core/http/declaredCalls'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { classes, labelOfClass } from '@service/school/classes'
import { isPublished } from '@service/school/homework/homework'
import { readClasses } from '@service/school/homework/publishing'
import { route, type TeacherCall } from '@service/school/route'
import type { PupilFile } from '@service/school/simulatedPupils'
import { findPupil } from '@service/school/works/intake'
import { findWork } from '@service/school/works/works'
import { awaitHandIns, handIn, hasHandedIn } from './handIns'
import { commonHomework } from './homework'
import { quickComments } from './quickComments'
import { commonWorks, workComments, type CommonWork } from './records'
import { readCommonHomework } from './updateHomework'

const record = '/user/smartGrading/record'

export const commonRoutes = [
  /** Creates one homework for each class. */
  route('POST', '/user/smartGrading/homework/create/v2', (call) => {
    const chosen = readClasses(call, call.body.classIds)
    const fields = readCommonHomework(fieldsOf<NewCommonHomework['dto']>(call.body.dto))
    const homeworkList = chosen.map(({ id: classId }) => {
      // The clone gives each class its own nested settings and details, as all of them start from
      // the same fields that were read once.
      const homework = commonHomework.add(call, {
        ...structuredClone(fields),
        classId,
        creatorId: call.teacher.id,
      })
      awaitHandIns(call, homework)
      // The class is certain to be found, since its id comes from the classes that readClasses
      // returned.
      const className = labelOfClass(classes(call.state).get(classId)!)
      return { classId, homeworkId: homework.id, className }
    })
    return { homeworkList }
  }),

  /** The teacher hands in what a pupil has done. */
  route('POST', '/user/smartGrading/submit', (call) => {
    const { homeworkId, studentId, files, content } = call.body as Fields<NewWork>
    const homework = commonHomework.find(call, text(homeworkId))
    const pupil = findPupil(call, homework, studentId)
    if (!isPublished(call.clock, homework)) throw new Refusal(400, '作业还没有发布')
    // A pupil has at most one work for a homework, so a second one is refused and doesn't replace
    // the first.
    if (hasHandedIn(call, homework, pupil)) throw new Refusal(400, `${pupil.name}已提交过作业`)
    const answer = { content: text(content).trim(), files: readFiles(files) }
    // Text or a file is enough. Blank text has been trimmed away and files without an address
    // dropped, so neither of them counts as an answer.
    if (!answer.content && !answer.files.length) throw new Refusal(400, '请上传图片或输入作业内容')
    handIn(call, homework, pupil, answer)
  }),

  route('POST', `${record}/comment/:answerId`, (call) => {
    addComment(call, findWork(call, commonWorks, call.params.answerId), call.body)
  }),

  route('POST', `${record}/batchComment`, (call) => {
    // The set drops repeated ids, which would otherwise give one work the same comment twice.
    const ids = new Set(listOf(call.body.answerIds).map(text))
    if (!ids.size) throw new Refusal(400, '请先选择学生')
    // All works are looked up before the first is changed, so an id that findWork refuses stops
    // the whole batch with nothing written.
    const works = [...ids].map((id) => findWork(call, commonWorks, id))
    for (const work of works) addComment(call, work, fieldsOf<RecordComment>(call.body.form))
  }),

  /** A work's own id stands for its only comment: older records have no other. */
  route('DELETE', `${record}/comment/:commentId`, (call) => {
    const { commentId } = call.params
    const comments = workComments(call.state)
    // A comment's own id goes first. If the id is a work's, the first comment found for that work
    // is taken, even if it has several.
    const comment = comments.get(commentId) ?? comments.find(({ workId }) => workId === commentId)
    if (!comment) throw new Refusal(1002, '点评不存在或已被删除')
    // Finding the work also refuses a teacher who may not have it, so this has to come before the
    // deletion.
    const work = findWork(call, commonWorks, comment.workId)
    comments.delete(comment.id)
    // Only the status goes back, and only when no comment is left; the score and the excellent
    // mark stay on the work.
    if (!comments.find(({ workId }) => workId === work.id)) work.status = 'Submitted'
  }),

  route('GET', '/user/config/quickComment', ({ state, teacher }) => {
    const { items } = quickComments.of(state, teacher.id)
    // Like the real service, it wraps some replies.
    return items.length ? items : { data: items }
  }),

  route('POST', '/user/config/quickComment', (call) =>
    quickComments.save(call, { items: listOf(call.body.quickCommentItems) }),
  ),
]

const scoreModes: ScoreMode[] = ['AB_SCORE', 'QUALITY_SCORE', 'NUMERIC_SCORE']

/**
 * Reviews a work, with the score required and the comment optional. A score of "A" with blank
 * content and no files makes the work "Commented" but adds no comment record. The checks come
 * first, so a refusal leaves the work as it was.
 */
function addComment(call: TeacherCall, work: CommonWork, body: Fields<RecordComment>) {
  const score = text(body.score).trim()
  const scoreMode = scoreModes.find((mode) => mode === body.scoreMode)
  if (!score || !scoreMode) throw new Refusal(400, '请输入评分')
  const comment = fieldsOf<CommentContent>(body.comment)
  const content = text(comment.content).trim()
  const attachFiles = readFiles(comment.attachFiles)
  // Each review sets all three again. Leaving isExcellent out, or sending anything but true,
  // removes an earlier mark.
  Object.assign(work, { score, scoreMode, isExcellent: body.isExcellent === true })
  work.status = 'Commented'
  // Only older records have another shape.
  delete work.shape
  if (!content && !attachFiles.length) return
  workComments(call.state).add({
    workId: work.id,
    teacherId: call.teacher.id,
    content,
    attachFiles,
    createTime: localTime(call.clock.now()),
  })
}

/**
 * An entry without an address is dropped, so a list of empty objects reads as no files at all.
 */
const readFiles = (files: unknown) =>
  listOf(files).filter((file) => text(fieldsOf<PupilFile>(file).url)) as PupilFile[]
