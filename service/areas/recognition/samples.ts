/*
 * Stores a sample run of seven pages for the closed essay homework, so that each page status can
 * be seen without a recognition.
 */
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { defineSample } from '@service/core/samples'
import { pupilsOf } from '@service/school/classes'
import { handwrittenPages } from '@service/school/paper/sheets'
import { pageStatus, recognitionRuns, runType } from './runs'

/** A finished run with a page of each result. */
export const sampleRun = defineSample(({ state, ...context }) => {
  const { closed } = sampleEssayHomework({ state, ...context })
  const [first, ...others] = pupilsOf(state, closed.classId)
  const { matched, failed, duplicate, noFirstDraft, noQuota } = pageStatus
  const statuses = [duplicate, failed, matched, matched, noFirstDraft, noQuota, failed]
  const pages = statuses.map((status, index) => {
    const [page] = handwrittenPages(state, `第${index + 1}页\n想对您说`, 'Chinese')
    // The duplicate page goes to the first pupil, and other pages take theirs by index from the
    // rest, so no two share one. Index 2 takes the fourth of the class.
    const pupil = status === duplicate ? first : others[index]
    const pupilId = status === failed ? undefined : pupil.id
    return { ...page, status, pupilId, handedIn: status === matched ? [page] : [] }
  })
  const run = { homeworkId: closed.id, type: runType.essay, status: 'Detected' as const, pages }
  return recognitionRuns(state).set(closed.id, run)
})
