/*
 * Serves the teacher's work on one day of a task: the list of pupils, marks and comments,
 * check-ins in a pupil's place, deletion and reminders. Requests name a day or the ids of works,
 * and findDay or findWork turns these into stored objects or refuses. Changes go straight into the
 * stored works, so lists and ranks that are read later show them.
 */
import type { CheckinCommentRequest } from '@/api/checkin/checkinRecords'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { remindPupils } from '@service/areas/classes/reminders'
import { localTime } from '@service/core/clock'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { pupils } from '@service/school/classes'
import { route } from '@service/school/route'
import { deleteWork, findWork } from '@service/school/works/works'
import { checkIn } from './handIns'
import { checkinWorks, findDay, worksOn } from './homework'
import { countsOf, isWanted, pupilsOn, toRow } from './submissions'
import { toDay } from './taskRoutes'

const path = '/user/checkin/record'

const marks = ['A+', 'A', 'B', 'C']

export const recordRoutes = [
  /** The counts are those of the whole class, whatever is searched for. */
  route('POST', `${path}/submitInfo`, (call) => {
    const { checkin, day } = findDay(call, text(call.body.checkInDayId))
    // The roster holds the class with and without works. countsOf gets all of it, before isWanted
    // narrows the list.
    const roster = pupilsOn(call.state, checkin, day)
    return {
      day: toDay(call, checkin, day),
      ...countsOf(roster),
      list: roster.filter((entry) => isWanted(entry, call.body)).map((entry) => toRow(call, entry)),
    }
  }),

  route('POST', `${path}/comment`, (call) => {
    const { checkInSubmissionIds, score, isExcellent, comment } = call.body
    // In a set, an id that was sent twice gets one comment, not two.
    const ids = new Set(listOf(checkInSubmissionIds).map(text))
    if (!ids.size) throw new Refusal(400, '请选择学生')
    // All works are found and the mark is checked before the first change, so a refused request
    // leaves no pupil half done.
    const works = [...ids].map((id) => findWork(call, checkinWorks, id))
    const mark = text(score)
    if (mark && !marks.includes(mark)) throw new Refusal(400, '评分不正确')
    const sent = comment ? fieldsOf<CheckinCommentRequest['comment']>(comment) : undefined

    for (const work of works) {
      // With one id, an empty score and a boolean isExcellent, an existing mark is cleared. With
      // two ids and the same fields, both marks stay as they are.
      if (typeof isExcellent === 'boolean') work.isExcellent = isExcellent
      // One pupil's form sends all that it shows; a comment for many only what the teacher chose.
      if (mark || (works.length === 1 && typeof isExcellent === 'boolean')) work.score = mark
      if (!sent) continue
      work.comments.push({
        id: call.state.newId(),
        createTime: localTime(call.clock.now()),
        content: {
          content: text(sent.content),
          attachFiles: listOf(sent.attachFiles) as AttachFile[],
        },
      })
    }
  }),

  /** Checks pupils in for them, and says who was left out and why. */
  route('POST', `${path}/agentSubmit`, (call) => {
    const { state, clock } = call
    const { checkin, day } = findDay(call, text(call.body.checkInDayId))
    const now = localTime(clock.now())
    // The opening time is the one limit on the day here: the teacher can still check pupils in
    // after the deadline.
    if (now < day.openTime) throw new Refusal(400, '该打卡日尚未开放')
    const ids = new Set(listOf(call.body.studentIds).map(text))
    if (!ids.size) throw new Refusal(400, '请选择学生')

    const skipped: Array<{ studentName: string | null; reason: string }> = []
    for (const id of ids) {
      const pupil = pupils(state).get(id)
      // An unknown id ends up here as well, since pupil is then undefined. No name is given in
      // either case.
      if (pupil?.classId !== checkin.classId) {
        skipped.push({ studentName: null, reason: '已不在班级中' })
      } else if (worksOn(state, day).some(({ pupilId }) => pupilId === id)) {
        skipped.push({ studentName: pupil.name, reason: '当天已打卡' })
      } else {
        // The undefined makes checkIn fall back to its empty answer.
        checkIn(call, checkin, day, pupil, undefined, 'TEACHER')
      }
    }
    // An id is either skipped once or checked in, so the rest are successes: 3 ids with 2 skipped
    // give 1.
    return { successCount: ids.size - skipped.length, skippedCount: skipped.length, skipped }
  }),

  /** The pupil can check in again while the day takes check-ins. */
  route('DELETE', `${path}/submission/:checkInSubmissionId`, (call) => {
    // findWork refuses a work that the teacher can't reach, so it has to come before the deletion.
    const work = findWork(call, checkinWorks, call.params.checkInSubmissionId)
    deleteWork(call, checkinWorks, work)
  }),

  /** Parents who are not bound to their child can't be reached. */
  route('POST', `${path}/remind`, (call) => {
    const { checkin, day } = findDay(call, text(call.body.checkInDayId))
    // No search applies here: the list has all pupils of the class without a work for the day.
    const missing = pupilsOn(call.state, checkin, day)
      .filter(({ work }) => !work)
      .map(({ pupil }) => pupil)
    return {
      unsubmittedCount: missing.length,
      ...remindPupils(call, checkin.id, missing),
    }
  }),
]
