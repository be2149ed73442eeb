/*
 * Checks that changes made through the API functions raise the app events by which lists learn of
 * them. Each case hands a call to `countOf`, which stubs the service, counts one event while the
 * call runs and returns the count. A change that succeeds must raise its own event once, and one
 * whose reply is lost must raise `listsOutdated` once.
 */
import { expect, it } from 'vitest'
import { createCheckinTask, updateCheckinTask } from '@/api/checkin/checkinTasks'
import { deleteClass } from '@/api/classes/classes'
import { addPupils, unbindPupil } from '@/api/classes/pupils'
import { handOverClass, removeClassTeacher } from '@/api/classes/teachers'
import { publishComments } from '@/api/comments/comments'
import { savePolish } from '@/api/essays/essayEdits'
import { chooseAsModelEssay } from '@/api/essays/modelEssays'
import { deleteExportJob } from '@/api/exports/exports'
import { createScanHomework, updateScanHomework } from '@/api/scanHomework/scanHomework'
import { saveAnalysisRule } from '@/api/scores/analysis'
import { saveScoreRecord } from '@/api/scores/records'
import { editSheet, publishSheet } from '@/api/scores/sheets'
import { createCommonHomework } from '@/api/smartGrading/commonHomework'
import { createSmartHomework, updateSmartHomework } from '@/api/smartGrading/smartHomework'
import { deleteWordQuestion, saveWordQuestion } from '@/api/words/wordQuestions'
import { appEvents } from '@/platform/appEvents'
import { stubService } from '@/testSupport'
import { createEssayHomework } from './essayHomework'
import { createQuestionHomework } from './questionHomework'
import { markAsReviewed, restoreAiScores } from './essayReview'
import { updateEssayHomework } from './homework'
import { createWordHomework, updateWordHomework } from './wordHomework'

/**
 * Typed `never`, it fits every parameter, so the calls compile without real data. The stubbed
 * answers don't depend on what is sent.
 */
const nothing = {} as never

it.each<[string, () => Promise<unknown>]>([
  ['essay homework', () => createEssayHomework(nothing)],
  ['homework of a question', () => createQuestionHomework(nothing)],
  ['word homework', () => createWordHomework(nothing)],
  ['common homework', () => createCommonHomework(nothing)],
  ['AI-graded homework', () => createSmartHomework(nothing)],
  ['a check-in task', () => createCheckinTask(nothing)],
  ['scan homework', () => createScanHomework(nothing)],
  ['a score sheet', () => publishSheet('1', nothing)],
  ['comments', () => publishComments('1', '2')],
])('the lists beneath hear of %s', async (_, create) => {
  // Exactly 1: a missing event fails the test, and so does one raised twice, by a function and
  // again by a helper beneath it.
  expect(await countOf('taskCreated', create)).toBe(1)
})

it('the lists beneath hear of homework that goes with its class, teacher or question', async () => {
  expect(await countOf('classesChanged', () => deleteClass('1'))).toBe(1)
  expect(await countOf('classesChanged', () => removeClassTeacher('1', '2'))).toBe(1)
  expect(await countOf('classesChanged', () => handOverClass(nothing))).toBe(1)
  expect(await countOf('tasksDeleted', () => deleteWordQuestion('1'))).toBe(1)
})

it('the lists beneath hear of new pupils, whom their cards count', async () => {
  expect(await countOf('classEdited', () => addPupils('1', '安可'))).toBe(1)
})

// The essay homework needs an object with an id, because `updateEssayHomework` takes the id for
// its path from the record.
it.each<[string, () => Promise<unknown>]>([
  ['an essay homework', () => updateEssayHomework({ id: '1' } as never)],
  ['a word homework', () => updateWordHomework('1', nothing)],
  ['a common or AI-graded homework', () => updateSmartHomework('1', nothing)],
  ['a check-in task', () => updateCheckinTask('1', nothing)],
  ['a scan homework', () => updateScanHomework(nothing)],
  ['a score sheet', () => editSheet('1', nothing)],
  ["a pupil's scores", () => saveScoreRecord('1', '2', nothing)],
  ['the standards of an exam', () => saveAnalysisRule('1', '2', nothing)],
  ['an essay', () => savePolish('1', nothing)],
  ['the exports', () => deleteExportJob('1')],
  ['what parents may see', () => markAsReviewed(['1'])],
  ['the scores of a class', () => restoreAiScores('1')],
  ['the model essays', () => chooseAsModelEssay('1', '')],
  ["a pupil's parents", () => unbindPupil('1')],
  ['a word question', () => saveWordQuestion('dictation', nothing, '1')],
])('the lists load again when a change to %s got no reply', async (_, update) => {
  // Rejecting, instead of answering with an error code, stands for a request whose outcome is
  // unknown: the service may have made the change.
  const noReply = () => Promise.reject(new Error('the line is cut'))
  // The rejection is swallowed because only the event matters here; otherwise `countOf` would
  // reject at `await act()` and return no count.
  expect(await countOf('listsOutdated', () => update().catch(() => {}), noReply)).toBe(1)
})

/**
 * Unless a test passes its own `answer`, each request succeeds with `data: true`.
 */
async function countOf(
  event: 'taskCreated' | 'tasksDeleted' | 'classesChanged' | 'classEdited' | 'listsOutdated',
  act: () => Promise<unknown>,
  answer: () => unknown = () => ({ code: 200, data: true }),
) {
  stubService(answer)
  let count = 0
  // Listening starts before `act`, so that events raised during the call are counted, and ends
  // once it settles, so that later cases don't reach this counter. An event raised after that is
  // not counted.
  const stop = appEvents.on(event, () => (count += 1))
  await act()
  stop()
  return count
}
