// @vitest-environment node
import { expect, it } from 'vitest'
import type { ZcCorrectResult } from '@/api/words/wordResults'
import { startTestService, timeToDraw } from '@service/testing'
import { sampleFirstGeneration } from './samples'

/**
 * Both tests share one running service, and each adds its own sample to it.
 */
const { server, call, colleague } = await startTestService()

it(
  'takes a corrected verdict over into the score, the list and the drawn marks',
  timeToDraw,
  async () => {
    const { homework, sheets } = sampleFirstGeneration(server)
    const [{ id }] = sheets
    const read = async () =>
      (await call('POST', `/user/zc/record/correct/result/${id}`)).data as ZcCorrectResult
    const scoreInList = async () => {
      const list = `/user/homework/manage/zcSubmitInfo/${homework.id}`
      const { data } = await call('POST', list, { studentName: '', type: 2 })
      return data.find(({ answerId }: { answerId: string }) => answerId === id).userScore
    }
    const drawnPage = async () =>
      (await call('GET', `/user/zc/v2/record/correct/result/${id}`)).data.correctResult
        .userImgAnswerList[0].imgUrl

    const result = await read()
    const { imgW, imgH, imgUrl } = result.correctResult.userImgAnswerList[0]
    // The service falls back to 1240 by 1754 for a picture it can't decode, so a height of 1500
    // also shows that this one was really measured.
    expect([imgW, imgH]).toEqual([1240, 1500])
    expect((await fetch(imgUrl)).headers.get('content-type')).toBe('image/jpeg')
    const scoreBefore = await scoreInList()
    const pageBefore = await drawnPage()
    // Reading twice without a change has to give the same address, because marked pages are kept
    // until a verdict changes.
    expect(await drawnPage()).toBe(pageBefore)

    // The heading entry has no `markLocation`, hence the optional access. Starting from a verdict
    // of 1 makes sure that the change to 2 lowers the score.
    const correct = result.correctResult.userWordList[0].find(
      ({ markLocation }) => markLocation?.[0].rightType === 1,
    )!
    correct.markLocation![0].rightType = 2
    const save = `/user/zc/record/correct/saveResult/${id}`
    expect((await colleague('POST', save, result)).code).toBe(1002)
    expect((await call('POST', save, result)).code).toBe(200)
    // What is read back equals what was sent, so saving changed this verdict and nothing else in
    // the result.
    expect(await read()).toEqual(result)
    expect(await scoreInList()).toBeLessThan(scoreBefore)
    expect(await drawnPage()).not.toBe(pageBefore)

    // One word fewer than the sheet holds has to be refused, since verdicts are matched by
    // position.
    result.correctResult.userWordList[0].pop()
    expect((await call('POST', save, result)).code).toBe(400)
  },
)

it('sends a PDF of one sheet without a session', timeToDraw, async () => {
  const [{ id }] = sampleFirstGeneration(server).batch.works
  // A plain `fetch` is used instead of `call`, so the request goes out without a teacher's
  // session.
  const reply = await fetch(server.urlOf(`/xcx/api/user/zc/export/${id}`))
  expect(reply.headers.get('content-type')).toBe('application/pdf')
  expect((await reply.text()).slice(0, 5)).toBe('%PDF-')
})
