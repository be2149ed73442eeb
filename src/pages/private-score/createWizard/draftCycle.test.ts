import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import { dialogs, type ModalAnswer } from '@/platform/dialogs'
import { stubService, type ServiceCall } from '@/testSupport'
import { createDraftCycle } from './draftCycle'

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))

const path = '/user/private-score/sheet'
const apple = { id: '1', name: '苹果班' }
const pear = { id: '2', name: '梨子班' }

const roster = [{ id: '7', name: '王小明' }]

/** A service that has these drafts by class. A call that is `broken` is refused. */
function start(drafts: Record<string, string> = {}) {
  let nextId = 100
  const broken = new Set<string>()
  const held: Array<() => void> = []
  const service = { holds: false, losesReplies: false }
  async function answer(request: ServiceCall) {
    if (request.path.includes('/student/')) return { code: 200, data: roster }
    const reply = await perform(request)
    if (service.losesReplies) throw new Error('The connection is lost')
    return reply
  }
  async function perform({ method, path: called, body }: ServiceCall) {
    const [call, id] = called.slice(path.length + 1).split('/')
    if (service.holds) await new Promise<void>((resolve) => held.push(resolve))
    if ([...broken].some((part) => `${method} ${called}`.includes(part))) return { code: 500 }
    if (call === 'hasDraft') return { code: 200, data: drafts[id] ?? null }
    if (call === 'draft') {
      const { sheetId, classId } = body as { sheetId: string | null; classId: number }
      const saved = sheetId ?? String((nextId += 1))
      drafts[classId] = saved
      return { code: 200, data: { sheetId: saved, recordId: 1 } }
    }
    if (method === 'DELETE' || id === 'publish') {
      for (const classId in drafts) if (drafts[classId] === call) delete drafts[classId]
      return { code: 200, data: true }
    }
    const classId = Object.keys(drafts).find((key) => drafts[key] === call)
    const records = [{ studentName: `${call}的学生`, items: [] }]
    return { code: 200, data: { sheetVO: { id: call, classId, step: 3 }, records } }
  }
  const calls = stubService(answer)
  const form = newSheetForm()
  form.rows = [newRow({ studentId: '7', name: '王小明', studentNo: '' }, form)]
  const cycle = createDraftCycle(form)
  return {
    form,
    cycle,
    drafts,
    broken,
    service,
    release: () => held.splice(0).forEach((go) => go()),
    /** Chooses a class and answers the question, if there is one; says whether there was. */
    async choose(chosen: typeof apple, answer: ModalAnswer = 'dismissed') {
      cycle.chooseClass(chosen)
      await flushPromises()
      const question = dialogs.modals.at(0)
      // It is asked about a table that would be replaced.
      if (question)
        expect(question).toMatchObject({
          content: expect.stringMatching(`${chosen.name}.*替换`),
          danger: true,
        })
      question?.answer(answer)
      await flushPromises()
      return Boolean(question)
    },
    saved: () => calls.filter((call) => call.path.endsWith('/save')).map(({ body }) => body),
  }
}

it('goes on with the draft of the chosen class, which is offered once', async () => {
  const { cycle, form, choose, saved } = start({ 1: '5' })
  void cycle.checkDraft()
  expect(await choose(apple, 'confirmed')).toBe(true)
  expect(form).toMatchObject({ sheetId: '5', step: 3, rows: [{ name: '5的学生' }] })
  expect(await choose(apple)).toBe(false)
  await cycle.save()
  expect(saved()).toEqual([expect.objectContaining({ sheetId: '5', classId: 1 })])
})

it('writes over a refused draft only with the next save of its class', async () => {
  const { cycle, choose, drafts, saved } = start({ 1: '5', 2: '6' })
  // The class that was chosen beforehand; hers is the second.
  expect(await choose(apple, 'refused')).toBe(true)
  expect(await choose(pear, 'refused')).toBe(true)
  await cycle.save()
  expect(saved()).toMatchObject([{ sheetId: '6', classId: 2, records: [{ studentId: '7' }] }])
  expect(drafts).toEqual({ 1: '5', 2: '6' })
  expect(await choose(pear)).toBe(false)
})

it('publishes no refused draft in the place of scores that have returned after a closed app', async () => {
  const { form, choose } = start({ 1: '5' })
  form.step = 4
  await choose(apple, 'refused')
  expect(form).toMatchObject({ sheetId: '5', step: 3, rows: [{ name: '王小明' }] })
})

it('never saves the scores of one class as the draft of another', async () => {
  const { cycle, choose, drafts, form } = start()
  await choose(apple)
  await cycle.save()
  await choose(pear)
  expect(form.sheetId).toBeNull()
  await cycle.save()
  expect(drafts).toEqual({ 1: '101', 2: '102' })
  // Drafts of this visit are offered like older ones.
  expect(await choose(apple, 'confirmed')).toBe(true)
  expect(form.sheetId).toBe('101')
})

it('counts a draft that could not be loaded as not in use, and offers it again', async () => {
  const { cycle, choose, broken, form, drafts } = start({ 2: '6' })
  await choose(apple)
  await cycle.save()
  broken.add('GET /user/private-score/sheet/6')
  await choose(pear, 'confirmed')
  expect(dialogs.toast?.text).toBe('草稿详情加载失败')
  expect(form).toMatchObject({ classId: '2', sheetId: null, rows: [{ name: '王小明' }] })
  expect(drafts[1]).toBe('101')
  broken.clear()
  expect(await choose(pear, 'confirmed')).toBe(true)
  expect(form.sheetId).toBe('6')
})

it('asks the service again after a failed check', async () => {
  const { choose, broken } = start({ 1: '5' })
  broken.add('hasDraft')
  expect(await choose(apple)).toBe(false)
  broken.clear()
  expect(await choose(apple)).toBe(true)
})

it('holds the teacher until it is known whether there is a draft, and drops late replies', async () => {
  const { cycle, choose, service, release, form } = start({ 1: '5', 2: '6' })
  service.holds = true
  expect(await choose(apple)).toBe(false)
  expect(cycle.isChecking.value).toBe(true)
  cycle.chooseClass(pear)
  service.holds = false
  release()
  await flushPromises()
  // Only the draft of the class that is chosen now.
  expect(dialogs.modals).toHaveLength(1)
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(cycle.isChecking.value).toBe(false)
  expect(form.sheetId).toBe('6')
})

it('saves before it publishes, and then has no draft any more', async () => {
  const { cycle, choose, saved, form } = start()
  await choose(apple)
  await cycle.publish()
  await cycle.publish()
  expect(saved()).toHaveLength(1)
  expect(form.sheetId).toBe('101')
  expect(await choose(apple)).toBe(false)
  expect(form.sheetId).toBeNull()
})

it('leaves one draft when the reply to the first save gets lost', async () => {
  const { cycle, choose, saved, service, form } = start({ 1: '5' })
  // The teacher left the question open: that draft must stay as it is.
  await choose(apple, 'dismissed')
  service.losesReplies = true
  await expect(cycle.save()).rejects.toThrow('network')
  service.losesReplies = false
  await cycle.save()
  expect(saved()).toMatchObject([{ sheetId: null }, { sheetId: '101' }])
  expect(form.sheetId).toBe('101')
})

it('never offers a sheet as a draft that has been published', async () => {
  const { cycle, choose, service, form } = start()
  await choose(apple)
  await cycle.save()
  service.losesReplies = true
  await expect(cycle.publish()).rejects.toThrow()
  service.losesReplies = false
  await choose(pear)
  expect(await choose(apple, 'refused')).toBe(false)
  expect(form.sheetId).toBeNull()
})
