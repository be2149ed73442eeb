// @vitest-environment node
import { expect, it } from 'vitest'
import { worksIn } from '@service/school/works/works'
import { startTestService } from '@service/testing'
import { smartWorks } from './records'
import { sampleSmartHomework } from './samples'

/**
 * The tests share one service and one work, so a change made by one test, such as the score of
 * 61.5, is still there in the next.
 */
const { server, call, colleague } = await startTestService()
const { id: homeworkId } = sampleSmartHomework(server).open
const work = worksIn(server.state, smartWorks, { homeworkId })[1]
const detail = async () => (await call('GET', `/user/smartGrading/record/detail/${work.id}`)).data

it("takes the teacher's score, but none that can't be", async () => {
  const path = `/user/smartGrading/record/updateScore/${work.id}`
  const before = (await detail()).correctResult.scoring_summary
  // Each value fails for its own reason: the empty text would become 0 in a bare `Number`, -1 is
  // below the range, the third is one above it, and 'abc' is not a number.
  for (const score of ['', -1, before.max_score + 1, 'abc']) {
    expect((await call('PUT', path, { score })).code).toBe(400)
  }
  // A score of 1 is within the range, so it is the colleague who is refused here, not the value.
  expect((await colleague('PUT', path, { score: 1 })).code).not.toBe(200)
  expect((await detail()).correctResult.scoring_summary).toEqual(before)

  expect((await call('PUT', path, { score: 61.5 })).code).toBe(200)
  const list = `/user/smartGrading/homework/submitInfo/${homeworkId}`
  const { submittedList } = (await call('POST', list, { studentName: work.name, status: 1 })).data
  // Spreading `before` checks that only the score changed and `max_score` stayed.
  expect(submittedList[0].correctResult.scoring_summary).toEqual({ ...before, score: 61.5 })
})

it('gives a verdict and a picture for each question', async () => {
  const path = `/user/smartGrading/aggregation/answer/${work.id}`
  const { questions } = (await call('GET', path)).data
  expect(questions).toHaveLength(work.questions!.length)
  // Fetching the picture shows that the address is complete and that the service really delivers
  // it.
  const picture = await fetch(questions[0].answerImages[0])
  expect(picture.headers.get('content-type')).toBe('image/jpeg')
  const [page] = (await detail()).correctResult.userImgAnswerList
  expect((await fetch(page.imgUrl)).ok).toBe(true)
})

it('lists the excellent works of a homework', async () => {
  const excellent = async () =>
    (await call('GET', `/user/smartGrading/homework/excellent/${homeworkId}`)).data.map(
      ({ answerId }: { answerId: string }) => answerId,
    )
  const mark = (change: string) => call('PUT', `/user/smartGrading/homework/${change}/${work.id}`)
  await mark('setExcellent')
  expect(await excellent()).toContain(work.id)
  await mark('removeExcellent')
  // Checking the list again after the removal shows that it follows the mark.
  expect(await excellent()).not.toContain(work.id)
})

it.each([
  ['word', 'wordprocessingml.document'],
  ['pdf', 'application/pdf'],
])('writes the report as %s', async (format, type) => {
  // The plain `fetch` sends no session, which these open routes have to accept. It needs the full
  // path, with the prefix that the paths given to `call` lack.
  const url = server.urlOf(`/xcx/api/user/smartGrading/export/${format}/${work.id}`)
  const reply = await fetch(url)
  expect(reply.headers.get('content-type')).toContain(type)
})
