// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { storeFile } from '@service/core/storage'
import { startTestService } from '@service/testing'

const { server, call } = await startTestService({ clockSpeed: 100 })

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
  const submit = (batchId: string | null, zcList = sheets('何佳怡')) =>
    call('POST', '/user/zc/submit/zcSubmit', {
      zcQuestionId,
      zcList,
      questionType: 'Dictation',
      batchId,
    })
  expect(await latest()).toBeNull()

  const first = sheets('孙依诺', '罗亦凡')
  expect((await submit(null, first)).code).toBe(200)
  expect((await submit(null, first)).code).toBe(2027)
  const batchId = (await latest())!
  expect((await submit(batchId)).code).toBe(200)
  await vi.waitFor(async () =>
    expect(await sheetsOf(batchId)).toMatchObject([
      { name: '孙依诺', status: 'Corrected' },
      { name: '罗亦凡', status: 'Corrected' },
      { name: '何佳怡', status: 'Corrected' },
    ]),
  )

  expect((await submit('')).code).toBe(200)
  expect(await latest()).not.toBe(batchId)
  expect(await sheetsOf(batchId)).toHaveLength(3)
})
