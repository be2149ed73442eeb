// @vitest-environment node
import { expect, it, vi } from 'vitest'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { storeFile } from '@service/core/storage'
import { startTestService } from '@service/testing'

/**
 * The service's clock speed is set to 100. The wait for graded sheets below has only the one
 * second that vi.waitFor allows by default.
 */
const { server, call } = await startTestService({ clockSpeed: 100 })

/**
 * Each call makes new ids and stores new photos, so two lists for the same pupil are not taken for
 * a repeated submission.
 */
const sheets = (...names: string[]) =>
  names.map((name) => ({
    _id: crypto.randomUUID(),
    name,
    userImgAnswerList: [{ imgUrl: storeFile(server, Buffer.from('photo'), 'jpg') }],
  }))
const sheetsOf = async (batchId: string): Promise<Array<{ name: string; status: string }>> =>
  (await call('POST', `/user/zc/record/listByBatchId/${batchId}`)).data

it('adds sheets to the latest batch of a question, or begins a new one', async () => {
  const { id: zcQuestionId } = sampleWordQuestions(server).harvest
  const latest = async () =>
    (await call('GET', `/user/zc/record/latestBatch/${zcQuestionId}`)).data as string | null
  // The default list is built anew at each call, which lets the same pupil be submitted twice
  // below.
  const submit = (batchId: string | null, zcList = sheets('何佳怡')) =>
    call('POST', '/user/zc/submit/zcSubmit', {
      zcQuestionId,
      zcList,
      questionType: 'Dictation',
      batchId,
    })
  // A question without batches answers null, not an error.
  expect(await latest()).toBeNull()

  const first = sheets('孙依诺', '罗亦凡')
  expect((await submit(null, first)).code).toBe(200)
  // The very same list again is refused, although a null batchId would otherwise begin another
  // batch.
  expect((await submit(null, first)).code).toBe(2027)
  const batchId = (await latest())!
  expect((await submit(batchId)).code).toBe(200)
  // Submitting answers before the grading is done, hence the polling. The array must match in
  // length and order, so this also shows that the third sheet was put behind the first two in the
  // same batch.
  await vi.waitFor(async () =>
    expect(await sheetsOf(batchId)).toMatchObject([
      { name: '孙依诺', status: 'Corrected' },
      { name: '罗亦凡', status: 'Corrected' },
      { name: '何佳怡', status: 'Corrected' },
    ]),
  )

  // An empty batchId begins a new batch just as null does, and leaves the three sheets of the old
  // one alone.
  expect((await submit('')).code).toBe(200)
  expect(await latest()).not.toBe(batchId)
  expect(await sheetsOf(batchId)).toHaveLength(3)
})

it('lists the batches of a question in both places, whichever way they came', async () => {
  const { id: zcQuestionId } = sampleWordQuestions(server).seaside
  const [first, second] = [sheets('孙依诺'), sheets('罗亦凡')]
  // The older route, with an empty batchId so that it begins a batch of its own.
  const sheet = { zcQuestionId, questionType: 'Dictation', batchId: '' }
  await call('POST', '/user/zc/submit/zcSubmit', { ...sheet, zcList: first })
  const require = { referenceAnswers: null, grade: null, enableComment: false }
  const graded = { zcQuestionId, quesType: 'Dictation', correctType: 'DictationV2', require }
  // The newer route takes no batchId: every submission there becomes a new batch.
  await call('POST', '/user/zc/v2/submit/batch', { ...graded, zcList: second })

  const page = { pageNo: 1, pageSize: 20 }
  const ofQuestion = await call('POST', `/user/zc/record/batch/page/${zcQuestionId}`, page)
  // The page lists the newest first, so the batch submitted second comes out on top.
  const [latest, earlier] = ofQuestion.data.records as Array<{ id: string }>
  expect(await sheetsOf(latest.id)).toMatchObject([{ name: '罗亦凡' }])
  expect(await sheetsOf(earlier.id)).toMatchObject([{ name: '孙依诺' }])

  const search = { ...page, types: ['FreeWord'], timeRange: 'ALL', remark: '' }
  const listed = await call('POST', '/user/homework/task/homePage', search)
  // Not every task on the home page needs to have a batch, hence the optional access.
  const ids = (listed.data.records as HomeworkTaskItem[]).map(({ batchInfo }) => batchInfo?.id)
  // Other tasks may be listed as well, and the order doesn't matter here.
  expect(ids).toEqual(expect.arrayContaining([latest.id, earlier.id]))
})
