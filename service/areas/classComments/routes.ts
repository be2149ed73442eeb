/*
 * Serves generated class comments, publishes them as homework and reports which families have read
 * them. `findGenerated` composes the texts anew on each call, until publishing stores them in the
 * homework's details. Publishing also writes the read receipts in advance with future times, so
 * the read list grows as the clock advances, without further writes. `readersOf` joins those
 * receipts with the roster for both the read list and the reminder.
 */
import { minute, localTime } from '@service/core/clock'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { parentsOf } from '@service/areas/classes/parents'
import { classes, findClass, labelOfClass, pupils, pupilsOf } from '@service/school/classes'
import { readReceipts, receiptsFor } from '@service/school/homework/readReceipts'
import { route, type TeacherCall } from '@service/school/route'
import { writeComments } from './generated'
import { classComments } from './homework'

/** The chat in which the web tool has written comments: see content/html/qz-class-batch-comment. */
export const writtenComments = 'classComments'

/** The last one has no picture. */
const templateIds = ['1', '2', '3', '4']

const classNameOf = ({ state }: TeacherCall, classId: string) =>
  labelOfClass(classes(state).get(classId)!)

/**
 * Empty if the pupil no longer exists, so that published comments can still be listed.
 */
const pupilName = ({ state }: TeacherCall, id: string) => pupils(state).get(id)?.name ?? ''

export const commentRoutes = [
  route('GET', '/user/agent/generate/system/detail/1/:chatId', (call) => {
    const { classId, comments } = findGenerated(call, call.params.chatId)
    return {
      form: {
        className: classNameOf(call, classId),
        comments: comments.map(({ pupilId, content }) => ({
          studentName: pupilName(call, pupilId),
          comment: content,
        })),
      },
    }
  }),

  route('GET', '/comment/template/list', ({ urlOf }) => ({
    templates: templateIds.map((templateId, index) => ({
      templateId,
      previewUrl:
        index < templateIds.length - 1
          ? urlOf(`/cdn/html/qz-class-batch-comment/comment_tmp/${templateId}.png`)
          : '',
    })),
  })),

  route('POST', '/user/comment/publish', (call) => {
    const { classId, comments } = findGenerated(call, text(call.body.chatId))
    const templateId = text(call.body.templateId)
    if (!templateIds.includes(templateId)) throw new Refusal(400, '请先选择风格模版')
    findClass(call, classId)
    // The texts are stored here, so what parents are shown no longer depends on the generator or
    // on later changes to the roster.
    const published = classComments.add(call, {
      classId,
      creatorId: call.teacher.id,
      name: '班级评语',
      details: { templateId, comments },
    })
    // One more family reads it each minute; every fifth one never does.
    pupilsOf(call.state, classId).forEach(({ id: pupilId }, index) => {
      // Skips indexes 4, 9, 14 and so on; the first pupil's family reads after one minute, the
      // fourth's after four and the sixth's after six.
      if (index % 5 === 4) return
      const time = localTime(call.clock.now() + (index + 1) * minute)
      readReceipts(call.state).add({ homeworkId: published.id, pupilId, time })
    })
    return published.id
  }),

  route('GET', '/user/comment/studentComments/:id', (call) => {
    const { classId, details } = classComments.find(call, call.params.id)
    return {
      className: classNameOf(call, classId),
      templateId: details.templateId,
      comments: details.comments.map(({ pupilId, content }) => ({
        studentId: pupilId,
        studentName: pupilName(call, pupilId),
        content,
      })),
    }
  }),

  route('GET', '/user/comment/readList/:id', (call) => {
    const readers = readersOf(call, call.params.id)
    return {
      unreadList: readers.filter(({ viewTime }) => !viewTime),
      readList: readers.filter(({ viewTime }) => viewTime),
    }
  }),

  /** Only parents who are bound to their child can be reached. */
  route('POST', '/user/comment/remind/:id', (call) => {
    // Reports who could be reached and changes nothing, so repeating it at the same moment gives
    // the same counts.
    const unread = readersOf(call, call.params.id).filter(({ viewTime }) => !viewTime)
    const reached = unread.filter(({ studentId }) => parentsOf(call.state, studentId).length)
    return { successCount: reached.length, skipCount: unread.length - reached.length }
  }),
]

/** About the first class that the teacher created. */
function findGenerated({ state, teacher }: TeacherCall, chatId: string) {
  const written = classes(state)
    .all()
    .find(({ creatorId }) => creatorId === teacher.id)
  // An unknown chat and a teacher who has created no class get the same refusal.
  if (chatId !== writtenComments || !written) throw new Refusal(1002, '评语不存在或已被删除')
  return { classId: written.id, comments: writeComments(state, written) }
}

function readersOf(call: TeacherCall, id: string) {
  const comments = classComments.find(call, id)
  // Keyed by pupil, so a pupil without a receipt gets an undefined `viewTime`, which the callers
  // take as unread.
  const times = new Map(receiptsFor(call, comments.id).map(({ pupilId, time }) => [pupilId, time]))
  // Follows the present roster: a pupil who joined after publishing is listed as unread, and one
  // who left is not listed.
  return pupilsOf(call.state, comments.classId).map((pupil) => ({
    id: `${comments.id}-${pupil.id}`,
    studentId: pupil.id,
    studentName: pupil.name,
    viewTime: times.get(pupil.id),
  }))
}
