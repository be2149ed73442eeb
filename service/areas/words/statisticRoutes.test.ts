// @vitest-environment node
import { expect, it } from 'vitest'
import { startTestService, timeToDraw } from '@service/testing'
import { sampleFirstGeneration, sampleWordHomework } from './samples'

/**
 * The sample batches, the homework and the calls below all live in this one service, so what a
 * test changes stays changed for the tests after it.
 */
const { server, call, colleague } = await startTestService()

it('computes everything about a batch from its verdicts', timeToDraw, async () => {
  const { batch } = sampleFirstGeneration(server)
  const body = { batchId: batch.id }
  const read = async (path: string) => (await call('POST', `/user/zc/${path}`, body)).data
  // Asks again at each use, so the rate reflects the verdicts as they stand then. A word that
  // nobody got wrong is not in the list and gives undefined.
  const errorRateOf = async (word: string) => {
    const errors: Array<{ word: string; errorRate: number }> = await read('statistic/wrongWord')
    return errors.find((entry) => entry.word === word)?.errorRate
  }
  // Has to be fetched before the verdicts are overwritten, since the last table is compared with
  // it.
  const tableBefore = await read('export/statistic/excel/base64')
  for (const sheet of batch.works) for (const word of sheet.words) word.verdict = 1
  // A word is listed only if some sheet has it wrong, so a batch with every verdict at 1 gives an
  // empty list.
  expect(await read('statistic/wrongWord')).toEqual([])

  const [first] = batch.works
  for (const word of first.words) word.verdict = 2
  // One of three sheets has the word wrong: 1 / 3 becomes 333 after rounding the thousandths, then
  // 33.3.
  expect(await errorRateOf(first.words[0].word)).toBe(33.3)
  const levels = await read('statistic/scoreLevel')
  // The counts run from the best level to the worst: two sheets score 100, and the first, without
  // a right word, scores 0.
  expect(levels.map(({ count }: { count: number }) => count)).toEqual([2, 0, 0, 1])
  expect(await read('export/statistic/excel/base64')).not.toBe(tableBefore)
  expect((await colleague('POST', '/user/zc/statistic/wrongWord', body)).code).toBe(1002)
})

it("lists the batches of a question, and the latest one's sheets until it is deleted", async () => {
  const { batch, earlier } = sampleFirstGeneration(server)
  const { questionId } = batch.details
  const latest = async () => {
    const { data } = await call('POST', `/user/zc/record/latestRecord/${questionId}`)
    return data[0].batchId
  }
  expect(await latest()).toBe(batch.id)
  // The colleague tries while the batch still exists, so the refusal is about who asks and not
  // about a batch that is gone.
  expect((await colleague('DELETE', `/user/zc/record/deleteBatch/${batch.id}`)).code).toBe(1002)
  expect((await call('DELETE', `/user/zc/record/deleteBatch/${batch.id}`)).code).toBe(200)
  expect(await latest()).toBe(earlier.id)
  const page = { pageNo: 1, pageSize: 5 }
  const { data } = await call('POST', `/user/zc/record/batch/page/${questionId}`, page)
  expect(data.records[0]).toMatchObject({ id: earlier.id, questionName: '第四单元词语听写' })
})

it("sorts a class's homework by time or by pass rate", async () => {
  const { classId } = sampleWordHomework(server).open
  const create = (name: string) =>
    call('POST', '/user/homework/manage/create/zc', {
      name,
      classId,
      zcQuestionId: sampleWordHomework(server).open.details.questionId,
    })
  expect((await create('周末听写')).code).toBe(200)
  const names = async (sortBy: number, isAsc: boolean) => {
    const path = `/user/zc/statistic/homeworkByClass/${classId}`
    const { data } = await call('POST', path, { sortBy, isAsc })
    return data.map(({ name }: { name: string }) => name)
  }
  // Nobody has handed in the newer one.
  const [older, newer] = ['第三单元词语听写', '周末听写']
  // Sorting by 2 means by time, by 1 means by pass rate.
  expect(await names(2, true)).toEqual([older, newer])
  expect(await names(2, false)).toEqual([newer, older])
  // Without any sheets the pass rate counts as 0, which puts the newer homework first when
  // ascending.
  expect(await names(1, true)).toEqual([newer, older])
  expect(await names(1, false)).toEqual([older, newer])
})
