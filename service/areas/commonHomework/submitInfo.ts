/*
 * Answers a request for the pupils of a homework, with or without their works. It goes through the
 * class pupil by pupil, keeps those that match the status, the comment status and the search, and
 * sends a work as toWorkRecord shapes it. A pupil without a work gets a short row with the status
 * "UnSubmit".
 */
import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import type {
  SmartHomeworkSubmitInfo,
  SmartSubmitInfoQuery,
  SubmitStatus,
} from '@/api/smartGrading/smartSubmissions'
import type { WithBody } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { submissionCounts } from '@service/school/homework/cards'
import type { Homework } from '@service/school/homework/homework'
import type { TeacherCall } from '@service/school/route'
import { worksByPupil } from '@service/school/works/intake'
import { commonWorks, type CommonWork } from './records'
import { toWorkRecord } from './toWorkRecord'

/** The service imports no values from the app; the types keep both equal. */
const statuses: typeof SubmitStatus = { all: 0, submitted: 1, notSubmitted: 2 }
/** Of the works that are listed. */
const commentStatuses = { pending: 1, reviewed: 2 }

/** The pupils that a request lists. The counts are those of the whole class. */
export function commonSubmitInfo(
  call: TeacherCall & WithBody<SmartSubmitInfoQuery>,
  homework: Homework,
): SmartHomeworkSubmitInfo<CommonWorkRecord> {
  // A missing status becomes NaN, which equals none of the codes and so filters nothing.
  const status = Number(call.body.status)
  const commentStatus = Number(call.body.commentStatus)
  const keyword = text(call.body.studentName).trim()

  // The comment status concerns works only. With status 0 and comment status 1, the list has the
  // pending works and also the pupils who have handed in nothing.
  const isListed = (work?: CommonWork) => {
    if (!work) return status !== statuses.submitted
    if (status === statuses.notSubmitted) return false
    if (commentStatus === commentStatuses.pending) return work.status === 'Submitted'
    return commentStatus !== commentStatuses.reviewed || work.status === 'Commented'
  }
  const listed = worksByPupil(call.state, homework, commonWorks).filter(
    ({ pupil: { name, studentNo }, work }) =>
      isListed(work) && (name.includes(keyword) || studentNo === keyword),
  )
  const { submitNum, unSubmitNum, submitRate } = submissionCounts(call.state, homework, commonWorks)
  return {
    submittedCount: submitNum,
    notSubmittedCount: unSubmitNum,
    submitRate,
    submittedList: listed.map(({ pupil: { id, name, studentNo }, work }) =>
      work
        ? { ...toWorkRecord(call, work), studentNo }
        : { studentId: id, studentName: name, studentNo, status: 'UnSubmit' },
    ),
  }
}
