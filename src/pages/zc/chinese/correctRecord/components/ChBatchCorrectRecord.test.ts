import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { openTestPage, stubService } from '@/testSupport'
import ChBatchCorrectRecord from './ChBatchCorrectRecord.vue'

const sheet = (id: string, name: string, status = 'Corrected') => ({
  id,
  batchId: id[0],
  name,
  status,
  createTime: '2026-03-02 08:05:00',
  correctResult: status === 'Uploaded' ? undefined : { userScore: 80 },
})

const batches: Record<string, object[]> = {
  a: [
    sheet('a1', '欧阳子轩轩然'),
    sheet('a2', '欧阳子轩轩然然', 'Checked'),
    sheet('a3', '', 'Uploaded'),
  ],
  b: [sheet('b1', '李一诺')],
  c: [sheet('c1', '张浩宇')],
}

/** The latest batch is "a". The test answers the requests for others. */
async function openRecords(quesType = 'Dictation') {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  await openTestPage('/pages/index/index')
  const replies = new Map<string, (reply: object) => void>()
  const calls = stubService(({ path }) => {
    if (path.includes('latestRecord')) return { code: 200, data: batches.a }
    const [, id] = /listByBatchId\/(.)/.exec(path) ?? []
    if (id) return new Promise((resolve) => replies.set(id, resolve as () => void))
    if (path.includes('batch/page')) {
      const records = ['a', 'b', 'c'].map((batch) => ({ id: batch, questionName: batch }))
      return { code: 200, data: { records, current: 1, pages: 1 } }
    }
    return { code: 200, data: path.includes('excel') ? '' : [] }
  })
  const view = mount(ChBatchCorrectRecord, {
    props: { quesId: 'q', quesType, quesName: '第一单元' },
    global: { stubs: { teleport: true } },
  })
  await flushPromises()
  const answer = async (id: string, reply: object = { code: 200, data: batches[id] }) => {
    replies.get(id)!(reply)
    await flushPromises()
  }
  const tap = async (text: string) => {
    await view
      .findAll('button')
      .find((button) => button.text() === text)!
      .trigger('click')
    await flushPromises()
  }
  const chooseBatch = async (id: string) => {
    const entries = view.findAll('article')
    await entries.find((entry) => entry.get('h3').text() === id)!.trigger('click')
  }
  const rows = () =>
    view.findAll('tbody tr').map((row) => row.findAll('td').map((cell) => cell.text()))
  const bodies = (path: string) =>
    calls.filter((call) => call.path.endsWith(path)).map(({ body }) => body)
  return { view, answer, tap, chooseBatch, rows, bodies }
}

it('counts a reviewed sheet as graded', async () => {
  const { rows } = await openRecords()
  expect(rows()).toEqual([
    ['欧阳子轩轩然', '03-02 08:05', '批改完成', '80分', '查看'],
    ['欧阳子轩轩然...', '03-02 08:05', '批改完成', '80分', '查看'],
    ['--', '03-02 08:05', '批改中', '--', '--'],
  ])
})

it('acts on the batch that it shows until the records of another have arrived', async () => {
  const { answer, tap, chooseBatch, rows, bodies } = await openRecords()
  const errorsOf = () => bodies('/wrongWord').map((body) => (body as { batchId: string }).batchId)
  await tap('切换批次')
  await chooseBatch('b')
  await answer('b', { code: 500, msg: '服务繁忙' })
  expect(dialogs.toast?.text).toBe('服务繁忙')
  expect(rows()).toHaveLength(3)
  await tap('导出')
  dialogs.actions!.answer(1)
  await flushPromises()
  expect(bodies('/excel/base64')).toEqual([{ batchId: 'a' }])

  await chooseBatch('b')
  await chooseBatch('c')
  await answer('c')
  await answer('b')
  expect(rows().map(([name]) => name)).toEqual(['张浩宇'])
  expect(errorsOf()).toEqual(['a', 'c'])
})

it('stays with its batch when that is chosen again while another one loads', async () => {
  const { answer, tap, chooseBatch, rows } = await openRecords()
  await tap('切换批次')
  await chooseBatch('b')
  await chooseBatch('a')
  await answer('a')
  await answer('b')
  expect(rows()).toHaveLength(3)
})

it('exports the chosen sheets, and no table of scores for a passage', async () => {
  const { view, tap, bodies } = await openRecords('TextWriting')
  expect(bodies('/writingErrors')).toEqual([{ batchId: 'a' }])
  await tap('导出')
  expect(dialogs.actions!.items).toEqual(['批量导出PDF'])
  dialogs.actions!.answer(0)
  await flushPromises()
  // The first one chooses all.
  const boxes = view.findAll('[role=checkbox]')
  expect(boxes).toHaveLength(3)
  await boxes[0].trigger('click')
  await boxes[1].trigger('click')
  await tap('确定导出')
  expect(bodies('/export/batchByIds')).toEqual([{ zcAnswerIds: ['a2'] }])
})
