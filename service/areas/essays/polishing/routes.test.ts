// @vitest-environment node
import { expect, it, vi } from 'vitest'
import type { PolishEntry, PolishTask, RePolishType } from '@/api/essays/customPolish'
import type { CorrectResult } from '@/api/essays/essayResult'
import { sampleEssays } from '@service/areas/essays/samples'
import { startTestService } from '@service/testing'

const { server, call } = await startTestService({ clockSpeed: 10 })
/**
 * Gives each request a key of its own, because the service answers a repeated key with the task
 * that it already has.
 */
let lastKey = 0

const post = (path: string, body?: object) =>
  call('POST', `/user/record/polish/custom/${path}`, body)
const entryOf = async (id: string): Promise<PolishEntry> => (await post(`entry/${id}`)).data
const resultOf = async (id: string): Promise<CorrectResult> =>
  (await call('GET', `/user/record/info/result/v2/${id}`)).data.correctResult

/**
 * The changes come last, so they can replace the generated key or add fields such as `parentIds`.
 */
const create = (id: string, polishTypes: RePolishType[], require: string, changes = {}) =>
  post(`create/${id}`, { requestKey: `k${++lastKey}`, polishTypes, require, ...changes })

/**
 * Asks for the latest task until it has ended, for at most ten seconds. A failed task ends the
 * wait too, so a test that depends on success has to check the statuses itself.
 */
const whenDone = (id: string): Promise<PolishTask> =>
  vi.waitFor(async () => {
    const { data } = await post(`latest/${id}`)
    // Throws while the task is still going on, which makes waitFor try again.
    expect(['Success', 'Failed']).toContain(data.status)
    return data
  }, 10_000)

it('writes shorter versions in the background, once for each request', async () => {
  const id = sampleEssays(server).busRide.id
  expect(await entryOf(id)).toMatchObject({ availableTypes: ['Polish', 'Base', 'Model'] })
  // An essay without any task gets null, not an error.
  expect((await post(`latest/${id}`)).data).toBeNull()

  const { data: started } = await create(id, ['Model', 'Base'], '篇幅短一点')
  expect(started).toMatchObject({ status: 'Waiting', records: [{ polishType: 'Model' }, {}] })
  // The argument is evaluated before `create` raises the counter, so it holds the key of the
  // request above. The new key that `create` makes is then overwritten by it.
  const again = await create(id, ['Model'], '篇幅短一点', { requestKey: `k${lastKey}` })
  expect(again.data.id).toBe(started.id)
  expect(await entryOf(id)).toMatchObject({ generating: true, taskId: started.id })

  const { records } = await whenDone(id)
  const result = await resultOf(id)
  const [model, base] = records.map(({ content }) => content!)
  expect(model.length).toBeLessThan(result.modelPolish!.length)
  expect(base.length).toBeLessThan(result.basePolish!.length)
  const { diffList, baseDiffList } = records[1].resultPayload!
  // The sources of a diff add up to the text it starts from, and the targets to the revision. This
  // diff starts from the official version, since the request named no parent.
  expect(baseDiffList!.map(({ source }) => source).join('')).toBe(result.basePolish)
  expect(diffList!.map(({ target }) => target).join('')).toBe(base)
  expect(await entryOf(id)).toMatchObject({ generating: false, hasPendingResult: true })
})

it('adopts a revision of a letter, which outdates the other revisions, and revokes it', async () => {
  const id = sampleEssays(server).letterToDad.id
  const before = await resultOf(id)
  await create(id, ['Polish'], '结尾更有力')
  const [rival] = (await whenDone(id)).records
  // Starts from the first revision instead of the official version, so that one's requirement
  // comes back as the previous one.
  await create(id, ['Polish'], '再短一点', { parentIds: { Polish: rival.id } })
  const [revision] = (await whenDone(id)).records
  expect(revision.require).toEqual({ require: '再短一点', previousRequire: '结尾更有力' })

  // Adoption splits the letter into its parts again, and the added last line ends up in the `date`
  // part below.
  await post(`updateContent/${revision.id}`, { content: `${revision.content}\n又及：汤在锅里。` })
  expect((await post(`adopt/${revision.id}`)).code).toBe(200)
  expect((await whenDone(id)).records).toMatchObject([{ isCurrent: true, baseOutdated: false }])
  // The official version has changed since this revision was started, so it can't be adopted any
  // more.
  expect(await post(`adopt/${rival.id}`)).toMatchObject({ code: 1001 })
  const { polishStructure } = await resultOf(id)
  expect(polishStructure!.letter).toMatchObject({
    salutation: '亲爱的爸爸：',
    date: '又及：汤在锅里。',
  })

  expect((await entryOf(id)).revocableTypes).toEqual(['Polish'])
  expect((await post(`revoke/${id}/Polish`)).code).toBe(200)
  // Compares the whole result, so the parts of the letter have to be restored along with the plain
  // text.
  expect(await resultOf(id)).toEqual(before)
  // The first call has removed the adoption, so there is nothing left to revoke.
  expect((await post(`revoke/${id}/Polish`)).code).toBe(1001)
})

it('adopts all revisions but an outdated one', async () => {
  const id = sampleEssays(server).oldBookshop.id
  await create(id, ['Base', 'Polish'], '篇幅短一点')
  const [base, polish] = (await whenDone(id)).records
  await create(id, ['Base'], '结尾更有力')
  // Changes the official basic version, which outdates the basic revision of the first task but
  // not its 'Polish' revision.
  await post(`adopt/${(await whenDone(id)).records[0].id}`)

  // The outdated revision is skipped and the other one adopted, so the request as a whole
  // succeeds.
  expect((await post('adoptRecords', { recordIds: [base.id, polish.id] })).code).toBe(200)
  const { basePolish, polish: adopted } = await resultOf(id)
  expect(basePolish).not.toBe(base.content)
  expect(adopted).toBe(polish.content)
  // With nothing but an outdated revision, the same request is refused.
  expect(await post('adoptRecords', { recordIds: [base.id] })).toMatchObject({ code: 1001 })
})

it('fails some revisions, and writes them on a retry', async () => {
  const id = sampleEssays(server).lastFerry.id
  await create(id, ['Base', 'Polish', 'Model'], '用词更口语一些')
  await whenDone(id)
  await create(id, ['Base', 'Polish'], '改动少一点')
  // The second task ends with one success and one failure, which is what the retries below need.
  const task = await whenDone(id)
  expect(task.records.map(({ generationStatus }) => generationStatus)).toEqual([
    'Success',
    'Failed',
  ])
  // A revision that succeeded can't be retried, only the failed one.
  expect(await post(`retry/${task.id}/Base`)).toMatchObject({ code: 1001 })
  expect((await post(`retry/${task.id}/Polish`)).code).toBe(200)
  const { records } = await whenDone(id)
  expect(records.every(({ generationStatus }) => generationStatus === 'Success')).toBe(true)
})

it('refuses essays that are older than 180 days', async () => {
  const id = sampleEssays(server).bottleProposal.id
  // The entry of an old essay can still be read; only a new task is refused.
  expect((await entryOf(id)).archived).toBe(true)
  expect((await create(id, ['Base'], '短一点')).msg).toContain('180天')
})

it("keeps a teacher's requirements for her other essays", async () => {
  const preset = { name: '低年级', require: '生僻字少一点', polishTypes: ['Base'] }
  // Saved through one essay and listed through another: the preset belongs to the teacher, and the
  // essay's id is only part of the path.
  await post(`preset/save/${sampleEssays(server).busRide.id}`, preset)
  const list = async () => (await post(`preset/list/${sampleEssays(server).oldBookshop.id}`)).data
  const [kept] = await list()
  // Compares the whole preset, so the id of the teacher, which is stored with it, must not be in
  // the reply.
  expect(kept).toEqual({ ...preset, id: expect.any(String) })
  await post(`preset/delete/${sampleEssays(server).oldBookshop.id}/${kept.id}`)
  expect(await list()).toEqual([])
})
