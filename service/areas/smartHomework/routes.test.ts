// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { storeFile } from '@service/core/storage'
import { pupilsOf } from '@service/school/classes'
import { exportJobs } from '@service/school/exportJobs'
import { sampleClasses } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { startTestService } from '@service/testing'
import { smartWorks } from './records'
import { sampleSmartBatches, sampleSmartHomework } from './samples'

/**
 * `vi.waitFor` gives up after a second by default, so the clock has to run fast for the analysis
 * to end in time.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 100 })

it('publishes with a reference answer, for which the works wait before they are graded', async () => {
  const { sunflowers, poplars } = sampleClasses(server)
  const dto = {
    classId: sunflowers.id,
    name: '古诗默写',
    subject: '语文',
    deadline: '2030-01-02 22:00:00',
    settings: { scoreSetting: 'PER_BLANK_SCORE', checkMode: true },
    questionDTO: { type: 0, name: '古诗默写', contentJson: { source: {} } },
  }
  const body = { classIds: [sunflowers.id, poplars.id], dto }
  const create = '/user/smartGrading/homework/create/smart'
  // The body is the same as in the call that succeeds below, so the refusal depends on who asks.
  expect((await colleague('POST', create, body)).code).toBe(1002)
  // Holds the jobs before the homework is created. Otherwise the fast clock could finish the
  // analysis before the test sees `WaitingTemplate`.
  const readAnswer = server.clock.holdJobs()
  const { homeworkList } = (await call('POST', create, body)).data
  expect(homeworkList).toHaveLength(2)
  const { homeworkId } = homeworkList[0]

  const detail = async () =>
    (await call('GET', `/user/smartGrading/homework/detail/${homeworkId}`)).data
  const stored = await detail()
  // 42 is the whole class, which the lists below split into one pupil who handed in and 41 who
  // didn't.
  expect(stored).toMatchObject({ name: '古诗默写', analysisStatus: 'Analysis', totalNum: 42 })

  const pupil = pupilsOf(server.state, sunflowers.id)[0]
  const imgUrl = storeFile(server, Buffer.from('photo'), 'jpg')
  const work = { homeworkId, studentId: pupil.id, userImgAnswerList: [{ imgUrl }] }
  expect((await call('POST', '/user/smartGrading/submit/smart', work)).code).toBe(200)

  // Status 1 asks for the pupils who handed in, 2 for those who didn't; both come back as
  // `submittedList`.
  const list = async (status: number) =>
    (
      await call('POST', `/user/smartGrading/homework/submitInfo/${homeworkId}`, {
        studentName: '',
        status,
      })
    ).data
  expect((await list(1)).submittedList[0].status).toBe('WaitingTemplate')
  expect((await list(2)).submittedList).toHaveLength(41)
  // Lets the held analysis finish. Its callback then runs `gradeWaiting`, which grades the parked
  // work without another request.
  readAnswer()
  await vi.waitFor(async () => {
    const [graded] = (await list(1)).submittedList
    expect(graded).toMatchObject({ studentId: pupil.id, status: 'Corrected' })
    // `PER_BLANK_SCORE` gives one point for each of the ten questions, so the maximum is 10.
    expect(graded.correctResult.scoring_summary.max_score).toBe(10)
  })

  const { answerId } = (await list(1)).submittedList[0]
  await call('POST', '/user/smartGrading/record/batchCheck', { answerIds: [answerId] })
  expect((await list(1)).submittedList[0].status).toBe('Checked')

  const path = `/user/smartGrading/homework/update/${homeworkId}`
  // `stored` carries the `questionId`, and without a `questionDTO` the update has to keep that
  // answer and store no new one.
  await call('PUT', path, { ...stored, name: '古诗默写二', questionDTO: undefined })
  expect(await detail()).toMatchObject({
    name: '古诗默写二',
    questionId: stored.questionId,
    settings: { checkMode: true },
  })

  // The new setting reaches the homework only, since the work has its own copy from when it was
  // handed in. The regrade that follows has to bring it over: ten questions at 100 / 10 points
  // make 100.
  await call('PUT', path, { ...stored, settings: { scoreSetting: 'HUNDRED_SCORE' } })
  await call('POST', '/user/smartGrading/submit/reCorrectAll', { answerIds: [answerId] })
  // Repeats until the new maximum appears; the result may be missing while the work is being
  // graded again, hence the `?.`.
  await vi.waitFor(async () => {
    const [graded] = (await list(1)).submittedList
    expect(graded.correctResult?.scoring_summary.max_score).toBe(100)
  })
})

it('grades works of a batch again against a saved reference answer, once it has read that', async () => {
  const { withFailures } = sampleSmartBatches(server)
  const [work] = withFailures.works
  const question = '/user/smartGrading/question'
  // The name contains 模糊, the text on which `saveReferenceAnswer` lets the analysis fail.
  const answer = { id: '', name: '模糊的答案', type: 0, contentJson: { source: {} } }
  // Held again, so that the regrade surely meets an answer that is still being analysed.
  const readAnswer = server.clock.holdJobs()
  const questionId = (await call('POST', `${question}/create`, answer)).data
  const regrading = {
    batchId: withFailures.id,
    answerIds: [work.id],
    questionId,
    scoreSetting: 'PER_BLANK_SCORE',
  }
  const path = '/user/smartGrading/submit/reCorrectByQuestion'
  // The two refused calls each differ from the good one in a single point: first the teacher, then
  // the id of the reference answer.
  expect((await colleague('POST', path, regrading)).code).toBe(1002)
  expect((await call('POST', path, { ...regrading, questionId: 'other' })).code).toBe(1002)
  expect((await call('POST', path, regrading)).code).toBe(200)

  const detail = async () => (await call('GET', `/user/smartGrading/record/detail/${work.id}`)).data
  // The work belongs to a batch, not to homework, so `questionVO` is found through the
  // `questionId` that the regrade gave it.
  expect(await detail()).toMatchObject({
    status: 'WaitingTemplate',
    smartGradingQuestionId: questionId,
    questionVO: { name: answer.name },
  })
  readAnswer()
  await vi.waitFor(async () => {
    // A failed analysis must release the works too: the answer ends as `Fail`, yet the work is
    // graded, with one point for each of ten questions.
    expect((await call('GET', `${question}/get/${questionId}`)).data.analysisStatus).toBe('Fail')
    expect((await detail()).correctResult.scoring_summary.max_score).toBe(10)
  })
})

it('exports the reports of the chosen works, and no others', async () => {
  const { open } = sampleSmartHomework(server)
  const works = worksIn(server.state, smartWorks, { homeworkId: open.id })
  const answerIds = works.slice(0, 2).map(({ id }) => id)
  const path = '/user/smartGrading/export/word/batch'
  expect((await colleague('POST', path, { answerIds })).code).toBe(1002)
  // An empty choice has to be refused, not taken as a wish to export everything.
  expect((await call('POST', path, { answerIds: [] })).code).toBe(1002)
  expect((await call('POST', path, { answerIds })).code).toBe(200)
  // The last job is the one just started. Its name begins with the homework's name, which
  // `topicOf` supplies, and a total of 2 shows that the other works stayed out.
  expect(exportJobs(server.state).all().at(-1)).toMatchObject({
    name: expect.stringMatching(/^《观潮》阅读练习_.*_作业批改报告$/),
    totalNum: 2,
  })
})
