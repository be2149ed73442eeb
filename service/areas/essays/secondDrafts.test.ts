// @vitest-environment node
import { expect, it, vi } from 'vitest'
import type { HomeworkPupil } from '@/api/homework/homework'
import { storeFile } from '@service/core/storage'
import { classTeachers, pupilsOf } from '@service/school/classes'
import { newTeacher, sampleClasses } from '@service/school/samples'
import { findByPhone } from '@service/school/teachers'
import { startTestService } from '@service/testing'
import { sampleEssayHomework } from './samples'

const { server, call, colleague } = await startTestService({ clockSpeed: 100 })
const { open } = sampleEssayHomework(server)
/**
 * The sample homework has essays from two pupils. The tests rely on the first being one of them
 * and on the others having handed in nothing.
 */
const [first, , ...others] = pupilsOf(server.state, open.classId)

const submit = (homeworkId: string, studentId: string) => {
  const imgUrl = storeFile(server, Buffer.from('photo'), 'jpg')
  const body = { homeworkId, studentId, userImgAnswerList: [{ imgUrl }] }
  return call('POST', '/user/zw/info/submit', body)
}

const list = async (homeworkId: string): Promise<HomeworkPupil[]> =>
  (await call('POST', `/user/homework/manage/submitInfoV2/${homeworkId}`, { type: 2 })).data
    .students

/**
 * Waits until no essay is Uploaded, so a failed one also ends the waiting.
 */
const whenGraded = (homeworkId: string) =>
  vi.waitFor(async () => {
    const pupils = await list(homeworkId)
    expect(pupils.map(({ status }) => status)).not.toContain('Uploaded')
    return pupils
  })

it('pairs both drafts, once, and takes a second draft only after the first', async () => {
  const path = '/user/homework/second'
  const typeOf = async (id: string) => (await call('POST', `${path}/getHomeworkType/${id}`)).data
  expect(await typeOf(open.id)).toEqual({ second: false, relationId: null })
  const { data: id } = await call('POST', `${path}/createHomework/${open.id}`)
  // Asking again must give the id of the existing second draft, not create another homework.
  expect((await call('POST', `${path}/createHomework/${open.id}`)).data).toBe(id)
  expect(await typeOf(open.id)).toEqual({ second: false, relationId: id })
  expect(await typeOf(id)).toEqual({ second: true, relationId: open.id })

  // This pupil has no first draft, so the question must be answered with false and the submission
  // itself refused as well.
  const absent = others.at(-1)!
  for (const [pupil, hasFirst] of [
    [first, true],
    [absent, false],
  ] as const) {
    const body = { homeworkId: id, studentId: pupil.id }
    expect((await call('POST', `${path}/hasSubmitFirstHomework/${id}`, body)).data).toBe(hasFirst)
    expect((await submit(id, pupil.id)).code).toBe(hasFirst ? 200 : 400)
  }
  const [{ answerId }] = await whenGraded(id)
  const { correctResult } = (await call('GET', `/user/record/info/result/v2/${answerId}`)).data
  // revised() puts this phrase before each comment, so finding it shows that the second draft was
  // graded from the revised first one.
  expect(correctResult.overallComment).toContain('与原稿相比')
  expect([correctResult.polish, correctResult.basePolish]).toEqual([null, null])
})

it('reviews only graded essays, and regrades for the owner of the class alone', async () => {
  const [one, two] = await list(open.id)
  const answerIds = [one.answerId, two.answerId]
  const { id: teacherId } = findByPhone(server.state, newTeacher.phone)!
  // Makes the colleague a teacher of the class, so that the refusal below can't come from being a
  // stranger to it: regrading takes the owner.
  classTeachers(server.state).add({ classId: open.classId, teacherId, subject: '' })
  const regrade = '/user/zw/info/reCorrectZw'
  expect((await colleague('POST', `${regrade}/${one.answerId}`)).code).toBe(2002)

  const remaining = async () =>
    (await call('GET', '/user/record/info/today/submit')).data.remainNum as number
  const before = await remaining()
  // Holds the clock's jobs until grade() is called. Otherwise, at this clock speed, the essays
  // could be graded before batchCheck reaches them, and the test would prove nothing about
  // ungraded ones.
  const grade = server.clock.holdJobs()
  expect((await call('POST', `${regrade}All`, { answerIds })).code).toBe(200)
  // Both gradings are taken at the request, before any job has run.
  expect(await remaining()).toBe(before - 2)
  await call('POST', '/user/homework/manage/batchCheck', { answerIds })
  grade()
  // Corrected and not Checked: the review sent during the wait had no effect. The same call below,
  // for one graded essay, does change its status.
  expect((await whenGraded(open.id)).map(({ status }) => status)).toEqual([
    'Corrected',
    'Corrected',
  ])
  await call('POST', '/user/homework/manage/batchCheck', { answerIds: [one.answerId] })
  expect((await list(open.id)).map(({ status }) => status)).toEqual(['Checked', 'Corrected'])
})

it('moves the average of a class, and gives the first scores back', async () => {
  // Adds a third essay, so that the average is moved over three scores. The first scores are read
  // only once it is graded.
  await submit(open.id, others[0].id)
  const before = (await whenGraded(open.id)).map(({ userScore }) => userScore!)
  const average = (scores: number[]) =>
    scores.reduce((sum, score) => sum + score, 0) / scores.length
  const path = '/user/homework/zw/score/batch'
  for (const targetScore of [12, 29]) {
    // Both rounds send the average of the first scores, although the first round has already moved
    // it to about 12. The second target has to be met all the same.
    const body = { homeworkId: open.id, sourceScore: Math.floor(average(before)), targetScore }
    expect((await call('POST', `${path}/avg`, body)).code).toBe(200)
    const scores = (await list(open.id)).map(({ userScore }) => userScore!)
    // With three scores, the sum may be off by less than 0.9: for target 12 it must lie between
    // 35.1 and 36.9.
    expect(Math.abs(average(scores) - targetScore)).toBeLessThan(0.3)
    expect(Math.max(...scores)).toBeLessThanOrEqual(open.details.questionInfo!.score!)
  }
  await call('GET', `${path}/aiScore?homeworkId=${open.id}`)
  // Compared exactly, so the first scores must have survived both moves unrounded and in the same
  // order.
  expect((await list(open.id)).map(({ userScore }) => userScore)).toEqual(before)
})

it('tells the class only what concerns somebody', async () => {
  const { scheduled } = sampleEssayHomework(server)
  const notify = async (name: string, id: string) =>
    (await call('POST', `/user/homework/notice/${name}/${id}`)).data
  expect(await notify('remind', scheduled.id)).toBe(true)
  // Nobody has handed in anything for the scheduled homework, so there is no one to tell about
  // corrections, while a reminder still concerns the class.
  expect(await notify('notify-corrected', scheduled.id)).toBe(false)
  expect(await notify('notify-corrected', open.id)).toBe(true)
  expect(sampleClasses(server).sunflowers.id).toBe(open.classId)
})
