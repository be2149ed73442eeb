/*
 * Runs the draft cycle against a small in-memory service that keeps sheets by id and one draft per
 * class. `start` builds service, form and cycle together; a test then chooses classes, answers the
 * question about a draft, saves or publishes, and compares the form with what the service holds.
 * Calls can be refused, held back, or carried out with their reply lost, which are three different
 * failures for the cycle.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { newRow, newSheetForm } from '@/pages/private-score/rules/sheetForm'
import type { SheetDraft } from '@/api/scores/sheets'
import { dialogs, type ModalAnswer } from '@/platform/dialogs'
import { stubService, type ServiceCall } from '@/testSupport'
import { createDraftCycle } from './draftCycle'

// The cycle logs failed checks with `console.warn`, and some tests provoke them.
beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))

const path = '/user/private-score/sheet'
const apple = { id: '1', name: '苹果班' }
const pear = { id: '2', name: '梨子班' }

/** A service that has these drafts by class. A call that is `broken` is refused. */
function start(drafts: Record<string, string> = {}) {
  // Counted up before use, so the first new sheet is '101' and the second '102'.
  let nextId = 100
  const broken = new Set<string>()
  const held: Array<() => void> = []
  const sheets: Record<string, Partial<SheetDraft>> = {}
  for (const [classId, id] of Object.entries(drafts)) {
    const record = { studentId: '99', studentName: `${id}的学生`, studentNo: '', items: [] }
    sheets[id] = { classId, step: 3, records: [record] }
  }
  /** `loses`: the calls that are done, but whose replies never arrive. */
  const service = { holds: false, loses: 'nothing', sheets }
  // The call is performed before the error is thrown, so the service has changed although the
  // caller sees a failure. The default 'nothing' occurs in none of the paths.
  async function answer(request: ServiceCall) {
    const reply = await perform(request)
    if (request.path.includes(service.loses)) throw new Error('The connection is lost')
    return reply
  }
  async function perform({ method, path: called, body }: ServiceCall) {
    if (called.includes('/student/')) return { code: 200, data: [{ id: '7', name: '王小明' }] }
    // What follows the base path is split in two: hasDraft/1 gives the call 'hasDraft' and the
    // class '1', while 5/publish gives the sheet '5' as `call` and 'publish' as `id`.
    const [call, id] = called.slice(path.length + 1).split('/')
    // Held calls wait here until `release`, and only then look at `broken` and the drafts.
    if (service.holds) await new Promise<void>((resolve) => held.push(resolve))
    if ([...broken].some((part) => `${method} ${called}`.includes(part))) return { code: 500 }
    if (call === 'hasDraft') return { code: 200, data: drafts[id] ?? null }
    if (call === 'draft') {
      const { sheetId, classId } = body as SheetDraft
      const saved = sheetId ?? String((nextId += 1))
      // A given id is accepted only while it is still the draft of that class; after publishing or
      // deleting, saving under it is refused.
      if (sheetId && drafts[classId] !== sheetId) return { code: 400, msg: '成绩单已发布' }
      drafts[classId] = saved
      sheets[saved] = body as SheetDraft
      return { code: 200, data: { sheetId: saved, recordId: 1 } }
    }
    if (method === 'DELETE' || id === 'publish') {
      // Only the entry in `drafts` goes. The sheet stays in `sheets`, so its keys tell how many
      // sheets were ever created.
      for (const classId in drafts) if (drafts[classId] === call) delete drafts[classId]
      return { code: 200, data: true }
    }
    const { subjects, records, ...header } = sheets[call]
    return { code: 200, data: { sheetVO: { ...header, id: call }, subjects, records } }
  }
  const calls = stubService(answer)
  const form = newSheetForm()
  const pupil = { studentId: '7', name: '王小明', studentNo: '' }
  // The form has a row before a class is chosen, so using a draft always has something to replace
  // at first.
  form.rows = [newRow(pupil, { ...form, classId: apple.id })]
  const cycle = createDraftCycle(form)
  return {
    form,
    cycle,
    /** Chooses a class and answers the question, if there is one; says whether there was. */
    async choose(chosen: typeof apple, answer: ModalAnswer = 'dismissed') {
      // The first flush lets the check finish and the question open, the second lets the answer
      // take effect. Without a question the result is undefined.
      cycle.chooseClass(chosen)
      await flushPromises()
      const question = dialogs.modals.at(0)
      question?.answer(answer)
      await flushPromises()
      return question?.content
    },
    drafts,
    broken,
    service,
    // `splice(0)` empties the list while it is read, so no call is released twice.
    release: () => held.splice(0).forEach((go) => go()),
    saved: () => calls.filter((call) => call.path.endsWith('/save')).map(({ body }) => body),
  }
}

it('goes on with the draft of the chosen class, which is offered once', async () => {
  const { cycle, form, choose, saved } = start({ 1: '5' })
  void cycle.checkDraft()
  // It is asked about a table that would be replaced.
  expect(await choose(apple, 'confirmed')).toMatch(/苹果班.*替换/)
  // The pupil has left the class since.
  expect(form).toMatchObject({
    sheetId: '5',
    step: 3,
    rows: [{ name: '5的学生', studentId: null }],
  })
  // The service names '5' again, but the form already goes on with that sheet, so there is nothing
  // to offer.
  expect(await choose(apple)).toBeUndefined()
  await cycle.save()
  expect(saved()).toEqual([expect.objectContaining({ sheetId: '5', classId: 1 })])
})

it('leads through the table of a draft again, whose pupil has joined the class since', async () => {
  const { form, choose, service } = start({ 1: '5' })
  const record = { studentId: null, studentName: '王小明', studentNo: '', items: [] }
  // The draft was left at step 4 with a pupil without an id. The roster now has 王小明 as '7', so the
  // row gets that id and the form is back at step 3.
  Object.assign(service.sheets[5], { step: 4, records: [record] })
  await choose(apple, 'confirmed')
  expect(form).toMatchObject({ step: 3, rows: [{ studentId: '7' }] })
})

it.each<[ModalAnswer, Record<string, string>]>([
  ['refused', { 1: '5' }],
  ['dismissed', { 1: '5' }],
  ['deleted', {}],
])('leaves the draft alone unless it is to be deleted: %s', async (answer, left) => {
  const { cycle, form, choose, drafts, saved } = start({ 1: '5' })
  // It has returned after a closed app, and would be published next.
  form.step = 4
  await choose(apple, answer)
  expect(drafts).toEqual(left)
  // After each of the three answers `sheetId` is null, so publishing first saves the form's own
  // pupil '7' as a new sheet instead of sending out draft '5'.
  await cycle.publish()
  expect(saved()).toMatchObject([{ sheetId: null, classId: 1, records: [{ studentId: '7' }] }])
})

it('never saves the scores of one class as the draft of another', async () => {
  const { cycle, choose, drafts, form } = start()
  await choose(apple)
  await cycle.save()
  // `sheetId` is cleared with the change of class, but `form.saved` still remembers apple's '101'
  // and brings it back without a question.
  await choose(pear)
  expect(form.sheetId).toBeNull()
  // She has only looked at the other class.
  expect(await choose(apple)).toBeUndefined()
  expect(form.sheetId).toBe('101')
  await choose(pear)
  await cycle.save()
  expect(drafts).toEqual({ 1: '101', 2: '102' })
  // Drafts of this visit are offered like older ones.
  expect(await choose(apple, 'confirmed')).toBeDefined()
  expect(form.sheetId).toBe('101')
})

it('counts a draft that could not be loaded as not in use, and offers it again', async () => {
  const { cycle, choose, broken, form, drafts } = start({ 2: '6' })
  await choose(apple)
  await cycle.save()
  // The method is part of the text, and hasDraft has another path, so the draft is still found and
  // only loading it fails.
  broken.add('GET /user/private-score/sheet/6')
  await choose(pear, 'confirmed')
  expect(dialogs.toast?.text).toBe('草稿详情加载失败')
  expect(form).toMatchObject({ classId: '2', sheetId: null, rows: [{ name: '王小明' }] })
  expect(drafts[1]).toBe('101')
  broken.clear()
  expect(await choose(pear, 'confirmed')).toBeDefined()
  expect(form.sheetId).toBe('6')
})

it('asks the service again after a failed check', async () => {
  const { choose, broken } = start({ 1: '5' })
  // A failed check gives undefined rather than null, so nothing is offered. The class is taken out
  // of `checked` all the same, which lets the next choice ask again.
  broken.add('hasDraft')
  expect(await choose(apple)).toBeUndefined()
  broken.clear()
  expect(await choose(apple)).toBeDefined()
})

it('holds the teacher until it is known whether there is a draft, and drops late replies', async () => {
  const { cycle, choose, service, release, form } = start({ 1: '5', 2: '6' })
  service.holds = true
  expect(await choose(apple)).toBeUndefined()
  expect(cycle.isChecking.value).toBe(true)
  // Apple's check is still waiting when pear is chosen. Its reply then finds another class in the
  // form and is dropped.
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
  // The second call finds '101' still in the form and saves nothing. Only `form.saved.sheetId` was
  // set to null, so the id goes when the class is chosen again.
  await cycle.publish()
  expect(saved()).toHaveLength(1)
  expect(form.sheetId).toBe('101')
  expect(await choose(apple)).toBeUndefined()
  expect(form.sheetId).toBeNull()
})

it('leaves one draft when the reply to the first save gets lost', async () => {
  const { cycle, choose, saved, service, form } = start({ 1: '5' })
  // The teacher left the question open: that draft must stay as it is.
  await choose(apple, 'dismissed')
  service.loses = 'save'
  await expect(cycle.save()).rejects.toThrow('network')
  service.loses = 'nothing'
  // The service stored '101' although its reply was lost. As the class had '5' before, the
  // differing id must come from that save, and is reused rather than creating a third sheet.
  await cycle.save()
  expect(saved()).toMatchObject([{ sheetId: null }, { sheetId: '101' }])
  expect(form.sheetId).toBe('101')
})

it('publishes no second sheet when the reply to the first one got lost', async () => {
  const { cycle, choose, service } = start()
  await choose(apple)
  service.loses = 'publish'
  await expect(cycle.publish()).rejects.toThrow()
  service.loses = 'nothing'
  await choose(pear)
  await choose(apple)
  // The first call did publish '101'. Coming back to apple restores that id from `form.saved`, so
  // the repeated call publishes the same sheet and saves no other.
  await cycle.publish()
  expect(Object.keys(service.sheets)).toEqual(['101'])
})
