// @vitest-environment node
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import type { CorrectResult } from '../../src/api/essayResult'
import { startServer, type LocalServer } from '../server'
import { callAsTeacher } from '../testing'

let server: LocalServer
let call: Awaited<ReturnType<typeof callAsTeacher>>

beforeAll(async () => {
  server = await startServer()
  call = await callAsTeacher(server)
})
afterAll(() => server.close())

const info = '/user/record/info'
/**
 * Takes the first record that matches, in the order of the map. It throws if none does, so a
 * change to the seeded essays shows up here first.
 */
const findId = (test: (result: CorrectResult) => boolean) =>
  [...server.state.essays.records.values()].find(({ correctResult }) => test(correctResult!))!.id
const read = async (id: string): Promise<CorrectResult> =>
  (await call('GET', `${info}/result/v2/${id}`)).data.correctResult
const change = (path: string, id: string, body: object) =>
  call('POST', `${info}/${path}/${id}`, body)

describe('a score', () => {
  const ask = (id: string, body: object) => change('score/v2', id, body)
  let id: string
  // Chosen once, while the score is still 100: the tests below share this record, and the first of
  // them saves 0 to it.
  beforeAll(() => (id = findId(({ score }) => score === 100)))

  it('goes with a level, and is changed only by saving it', async () => {
    const before = await read(id)
    // Asking only converts: 71.25 is rounded to 71.3 and gets its level, and a level alone gets a
    // score within it. The read below proves that nothing was stored.
    expect((await ask(id, { score: 71.25 })).data).toEqual({ score: 71.3, scoreLevel: '中等' })
    expect((await ask(id, { scoreLevel: '合格' })).data).toEqual({ score: 65, scoreLevel: '合格' })
    expect(await read(id)).toEqual(before)

    // Zero is a real score, though falsy; it must reach both the result and the list of the batch.
    const saved = await change('saveScore', id, { score: 0 })
    expect(saved.data).toEqual({ score: 0, scoreLevel: '待提高' })
    expect(await read(id)).toMatchObject({ userScore: 0, scoreLevelV2: '待提高' })
    const { batchId } = server.state.essays.records.get(id)!
    const { data: list } = await call('GET', `${info}/page/${batchId}`)
    expect(list.find((essay: { id: string }) => essay.id === id).answer.userScore).toBe(0)
  })

  // Number('') and Number(null) are both 0, so a plain conversion would save these two as a score.
  it.each([101, -1, '', 'viel', null])('is refused when it is %j', async (score) => {
    expect((await change('saveScore', id, { score })).code).toBe(400)
  })

  it("follows the teacher's own levels", async () => {
    const items = [
      { name: 'A', min: 50, max: 100 },
      { name: 'B', min: 0, max: 50 },
    ]
    const { userId } = server.state.essays.records.get(id)!
    server.state.preferences.set(userId, { scoreLevel: { schemeName: 'AB', sort: 0, items } })
    expect((await call('GET', '/user/config/scoreLevel')).data.items).toEqual(items)
    // 50 is the end of both ranges, and the higher level gets it.
    expect((await change('saveScore', id, { score: 50 })).data.scoreLevel).toBe('A')
  })
})
