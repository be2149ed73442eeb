/*
 * Answers two yes-or-no questions about an essay or word homework: whether works are still
 * missing, and whether some are corrected. Both routes compare one of the counts from `countsOf`
 * with zero.
 */
import { essayHomework } from '@service/areas/essays/homework'
import { essays } from '@service/areas/essays/records'
import { wordHomework } from '@service/areas/words/homework'
import { wordWorks } from '@service/areas/words/records'
import { gradingCounts } from '@service/school/homework/cards'
import { findHomework } from '@service/school/homework/homework'
import { route, type TeacherCall } from '@service/school/route'

const notice = '/user/homework/notice'

/** The parents' mini program isn't here: a notice only answers whether there is anybody to tell. */
export const noticeRoutes = [
  route(
    'POST',
    `${notice}/remind/:homeworkId`,
    (call) => countsOf(call, call.params.homeworkId).unSubmitNum > 0,
  ),

  route(
    'POST',
    `${notice}/notify-corrected/:homeworkId`,
    (call) => countsOf(call, call.params.homeworkId).correctedNum > 0,
  ),
]

function countsOf(call: TeacherCall, id: string) {
  const homework = findHomework(call, id, [essayHomework.name, wordHomework.name])
  // `findHomework` is given just these two kinds, so whatever isn't an essay homework here has its
  // works in `wordWorks`.
  const works = homework.kind === essayHomework.name ? essays : wordWorks
  return gradingCounts(call.state, homework, works)
}
