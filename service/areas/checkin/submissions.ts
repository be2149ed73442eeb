/*
 * Pairs the pupils of a class with their work for one day, then filters, counts and formats those
 * pairs. `pupilsOn` makes the pairs, and the other functions take them without looking at the
 * state again. A pair without work stands for a pupil who has not checked in, and each step
 * handles that case explicitly.
 */
import type { CheckinListQuery, CheckinSubmissionRow } from '@/api/checkin/checkinRecords'
import type { Fields } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import type { Service } from '@service/core/service'
import type { State } from '@service/core/state'
import { pupilsOf, type Pupil } from '@service/school/classes'
import { attachmentsWithHost } from '@service/school/works/attachments'
import type { PupilWork } from '@service/school/works/intake'
import { worksOn, type Checkin, type CheckinWork, type StoredDay } from './homework'

/** The roster as it is today, with what each pupil handed in on a day. */
export function pupilsOn(state: State, { classId }: Checkin, day: StoredDay) {
  const works = worksOn(state, day)
  // Goes through the roster, not the works, so work of a pupil who has left the class drops out.
  return pupilsOf(state, classId).map((pupil): PupilWork<CheckinWork> => {
    return { pupil, work: works.find(({ pupilId }) => pupilId === pupil.id) }
  })
}

/**
 * A score alone is enough; being marked excellent alone is not.
 */
export const isCommented = ({ comments, score }: CheckinWork) => comments.length > 0 || score !== ''

/** Only the status narrows down who has not checked in, apart from the name. */
export function isWanted(
  { pupil, work }: PupilWork<CheckinWork>,
  { status, commentStatus, onlyExcellent, onlyLate, studentName }: Fields<CheckinListQuery>,
): boolean {
  // A name that trims to nothing matches every pupil.
  if (!pupil.name.includes(text(studentName).trim())) return false
  // Pupils without work match status 2 and those with work match status 1; any other status
  // matches nobody. A `commentStatus` of 2 asks for commented work, another non-zero one for
  // uncommented work.
  if (!work) return status === 2
  return (
    status === 1 &&
    (!commentStatus || isCommented(work) === (commentStatus === 2)) &&
    (!onlyExcellent || work.isExcellent) &&
    (!onlyLate || work.isLate)
  )
}

/**
 * Counts just the pairs it is given, so a filtered list gives filtered totals. For 42 pupils with
 * 35 works, 6 of them commented, it yields 7 not submitted and 29 pending.
 */
export function countsOf(pupils: Array<PupilWork<CheckinWork>>) {
  const works = pupils.flatMap(({ work }) => work ?? [])
  const commentedCount = works.filter(isCommented).length
  return {
    submittedCount: works.length,
    notSubmittedCount: pupils.length - works.length,
    pendingCommentCount: works.length - commentedCount,
    commentedCount,
    excellentCount: works.filter(({ isExcellent }) => isExcellent).length,
    lateCount: works.filter(({ isLate }) => isLate).length,
  }
}

export function toRow(
  call: Pick<Service, 'urlOf'>,
  { pupil, work }: { pupil: Pupil; work?: CheckinWork },
): CheckinSubmissionRow {
  const { id: studentId, name: studentName, studentNo } = pupil
  if (!work) return { studentId, studentName, studentNo, submissionId: null }
  const { source, isLate, isExcellent, score, content, markedFiles } = work
  return {
    studentId,
    studentName,
    studentNo,
    submissionId: work.id,
    source,
    isLate,
    isExcellent,
    isCommented: isCommented(work),
    firstSubmitTime: work.createTime,
    lastSubmitTime: work.lastSubmitTime,
    content,
    attachments: attachmentsWithHost(call, work.attachments),
    markData: markedFiles && { files: attachmentsWithHost(call, markedFiles) },
    score,
    comments: work.comments.map((comment) => {
      // Builds new objects, so the stored comment keeps its attachments without the host.
      const { content, attachFiles } = comment.content
      return {
        ...comment,
        content: { content, attachFiles: attachmentsWithHost(call, attachFiles) },
      }
    }),
  }
}
