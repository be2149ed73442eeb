// @vitest-environment node
import { once } from 'node:events'
import { expect, it, vi } from 'vitest'
import { WebSocket } from 'ws'
import type { EssayRecord } from '@/api/essays/essays'
import { storeFile } from '@service/core/storage'
import { usedGradings } from '@service/school/quota'
import { newTeacher } from '@service/school/samples'
import { sessions } from '@service/school/sessions'
import { findByPhone } from '@service/school/teachers'
import { allBatches } from '@service/school/works/works'
import { startTestService, timeToDraw } from '@service/testing'
import { essays } from './records'
import { sampleEssays } from './samples'

/**
 * The tests share this one service, so stored batches and used gradings carry over from one test
 * to the next. Several checks therefore measure against an earlier reading of remaining() instead
 * of a fixed number.
 */
const { server, call, colleague } = await startTestService({ clockSpeed: 100 })
let lastWork = 0

const storePage = (suffix = 'jpg') => storeFile(server, Buffer.from('a photo'), suffix)

/**
 * lastWork goes on counting across calls and each page is stored anew, so two calls never give the
 * same works, which the submit route would refuse as a repeat. The changes are spread last and can
 * replace the whole zwList.
 */
function newBatch(size: number, changes = {}) {
  const zwList = Array.from({ length: size }, (_, index) => ({
    _id: `o${++lastWork}`,
    name: `学生${index + 1}`,
    userImgAnswerList: [{ imgUrl: storePage() }],
  }))
  return { zwType: 'Chinese', zwList, questionId: '', grade: 'GRADE_4', score: 30, ...changes }
}

const submit = (body: unknown, as = call) => as('POST', '/user/zw/info/batch/submit', body)
const remaining = async (as = call) =>
  (await as('GET', '/user/record/info/today/submit')).data.remainNum
/**
 * The reply to a submission carries no batch id, so it is read from the state. This holds only
 * while no other batch is added between the submission and this call.
 */
const lastBatch = () => allBatches(server.state).all().at(-1)!.id
const essaysOf = async (batchId: string): Promise<EssayRecord[]> =>
  (await call('GET', `/user/record/info/page/${batchId}`)).data

async function whenGraded(batchId: string): Promise<EssayRecord[]> {
  // The expectation throws while an essay is still Uploaded, which makes waitFor ask again. A
  // failed essay counts as finished, so callers have to check for CorrectFailed themselves.
  return vi.waitFor(async () => {
    const essays = await essaysOf(batchId)
    expect(essays.map(({ status }) => status)).not.toContain('Uploaded')
    return essays
  })
}

it('grades a batch one by one, failures included, and sends a push message at the end', async () => {
  const phone = new WebSocket(`${server.url.replace('http', 'ws')}/push?cid=phone`)
  const messages: Array<{ content: string; payload: string }> = []
  phone.on('message', (data) => messages.push(JSON.parse(String(data))))
  await once(phone, 'open')
  const { id } = findByPhone(server.state, '13800000001')!
  // Gives the teacher's sessions the cid that the socket connected with, which is how the push
  // message finds this phone. It has to be done before the batch is finished.
  for (const session of sessions(server.state).all()) {
    if (session.teacherId === id) session.cid = 'phone'
  }

  const before = await remaining()
  const batch = newBatch(7)
  expect(await submit(batch)).toMatchObject({ code: 200 })
  const batchId = lastBatch()
  expect((await essaysOf(batchId)).map(({ status }) => status)).toContain('Uploaded')
  // All seven gradings are taken at submission, while essays are still waiting, and the one that
  // is going to fail counts as well.
  expect(await remaining()).toBe(before - 7)

  const essays = await whenGraded(batchId)
  expect(essays.map(({ name, status }) => [name, status])).toEqual([
    ...batch.zwList.slice(0, 6).map(({ name }) => [name, 'Corrected']),
    ['学生7', 'CorrectFailed'],
  ])
  for (const { id, answer } of essays.slice(0, 6)) {
    const { data } = await call('GET', `/user/record/info/result/v2/${id}`)
    expect(data.correctResult).toMatchObject({ score: 30, userScore: answer.userScore })
    expect(answer.userScore).toBeLessThanOrEqual(30)
    expect(data.correctResult.overallComment).not.toBe('')
  }
  await vi.waitFor(() => expect(messages).toHaveLength(1))
  // The text counts the one failed essay, and the payload opens the batch at its first essay.
  expect(messages[0].content).toContain('其中1篇批改失败')
  expect(messages[0].payload).toBe(`/pages/zw/index?id=${essays[0].id}&batchId=${batchId}`)
})

it('refuses the same works a second time, even with other fields changed', async () => {
  const batch = newBatch(2)
  expect((await submit(batch)).code).toBe(200)
  const left = await remaining()
  // The name is part of zwList but must not change the fingerprint. The score lies outside zwList,
  // so it can't.
  batch.zwList[0].name = '改了备注'
  expect(await submit({ ...batch, score: 50 })).toEqual({ code: 2027, msg: expect.any(String) })
  expect(await remaining()).toBe(left)
  // One added work makes a different fingerprint, so the two old works are accepted again along
  // with it.
  const withMore = { ...batch, zwList: [...batch.zwList, ...newBatch(1).zwList] }
  expect((await submit(withMore)).code).toBe(200)
})

it('grades no more than the day allows, and starts anew the next day', async () => {
  const left = await remaining(colleague)
  // A batch that is one too large is refused as a whole, not graded up to the limit. The colleague
  // submits here so that the quota of the other tests' teacher isn't used up.
  const refused = await submit(newBatch(left + 1), colleague)
  expect(refused.msg).toContain(`还可以批改${left}份`)
  expect(await remaining(colleague)).toBe(left)
  expect((await submit(newBatch(left), colleague)).code).toBe(200)
  expect(await remaining(colleague)).toBe(0)

  const { id } = findByPhone(server.state, newTeacher.phone)!
  // Only the stored day is moved back and the count stays as it is, so the full 60 can come only
  // from the day no longer matching.
  usedGradings(server.state).get(id)!.day = '2020-01-01'
  expect(await remaining(colleague)).toBe(60)
})

// Each row holds a function because withPage is a const declared further down: calling it while
// the table is built would throw. Every refusal must also leave the quota untouched.
it.each([
  ['no works', () => newBatch(0)],
  ['a work without pages', () => newBatch(1, { zwList: [{ _id: 'o', userImgAnswerList: [] }] })],
  ['a picture from elsewhere', () => withPage('https://elsewhere.example/storage/a.jpg')],
  ['a file that is no picture', () => withPage(storePage('pdf'))],
  ['an unknown language', () => newBatch(1, { zwType: 'Latin' })],
  ['no grade', () => newBatch(1, { grade: null })],
  ['an unknown grade', () => newBatch(1, { grade: 'GRADE_0' })],
  ['a full score out of range', () => newBatch(1, { score: 151 })],
])('refuses a batch with %s', async (_, make) => {
  const left = await remaining()
  expect(await submit(make())).toEqual({ code: 400, msg: expect.stringMatching(/\p{Script=Han}/u) })
  expect(await remaining()).toBe(left)
})

const withPage = (imgUrl: string) =>
  newBatch(1, { zwList: [{ _id: 'o', name: '', userImgAnswerList: [{ imgUrl }] }] })

it('grades again by another standard, also what is still being graded', async () => {
  // Six essays, because the seventh of a batch fails, as the first test shows.
  await submit(newBatch(6))
  const batchId = lastBatch()
  const answerIds = (await essaysOf(batchId)).map(({ id }) => id)
  const left = await remaining()
  // The second-last essay: the first run would reach it after the second run has finished.
  const regrade = { batchId, answerIds: [answerIds[4]], questionId: '', grade: 'GRADE_9' }
  // The full score is text when it comes from a page's address.
  const reply = await call('POST', '/user/zw/info/reCorrectByQuestion', {
    ...regrade,
    score: '120',
  })
  // Only the one chosen essay is charged, not the six of its batch.
  expect([reply.code, await remaining()]).toEqual([200, left - 1])
  await whenGraded(batchId)
  // The first run grades in order, so once the essay at index 5 is done it has also passed index
  // 4. The 120 there shows that the late turn of the first run did not overwrite the newer
  // standard.
  const fullScores = answerIds.map((id) => essays(server.state).get(id)!.correctResult!.score)
  expect(fullScores).toEqual([30, 30, 30, 30, 120, 30])
})

it("keeps a teacher's essays from colleagues", async () => {
  const { batchId } = sampleEssays(server).bottleProposal
  const [{ id }] = await essaysOf(batchId)
  // Without a batchId the refusal has to come from looking up the essay itself, not from its
  // batch.
  const regrade = { answerIds: [id], questionId: '', grade: 'GRADE_4', score: 30 }
  const replies = await Promise.all([
    colleague('GET', `/user/record/info/page/${batchId}`),
    colleague('GET', `/user/record/info/result/v2/${id}`),
    colleague('POST', '/user/zw/info/reCorrectByQuestion', regrade),
  ])
  expect(replies.map(({ code }) => code)).toEqual([1002, 1002, 1002])
})

it('draws the pages of the sample essays at the first request', timeToDraw, async () => {
  const { batchId } = sampleEssays(server).bottleProposal
  const [{ answer }] = await essaysOf(batchId)
  const { imgUrl, resizeUrl } = answer.userImgAnswerList[0]
  const sizes = []
  for (const address of [imgUrl, resizeUrl!]) {
    const reply = await fetch(address)
    expect(reply.headers.get('content-type')).toBe('image/jpeg')
    sizes.push((await reply.arrayBuffer()).byteLength)
  }
  // The resized picture must be the smaller one, and the lower bound rules out a nearly empty
  // file.
  expect(sizes[0]).toBeGreaterThan(sizes[1])
  expect(sizes[1]).toBeGreaterThan(5000)
})
