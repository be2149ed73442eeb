/*
 * Runs `useEssayResult` against a stubbed service that answers by path. `open` installs the stub
 * and builds a page whose `refresh` stores what `load` returns. Neighbours arrive apart from the
 * essay, so the tests flush promises before they look at them.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { stubService } from '@/testSupport'
import { useEssayResult } from './useEssayResult'

/**
 * Essay 2 has no result yet and is left out of the neighbours. Essay 3 has no name, so it is
 * labelled by its place among those left: 第2篇, not 第3篇.
 */
const essays = [
  { id: 1, name: '小明', status: 'Corrected' },
  { id: 2, name: '小红', status: 'Uploaded' },
  { id: 3, name: '', status: 'Checked' },
]

function open(query: Parameters<typeof useEssayResult>[0]) {
  const calls = stubService(({ path }) => {
    if (path === '/user/record/info/page/7') return { code: 200, data: essays }
    if (path === '/user/homework/manage/submitInfo/8') {
      // Here `id` is the pupil's and `answerId` the essay's. Matching by `id` would leave
      // `activeIndex` at -1.
      const data = essays.map(({ id, ...pupil }) => ({ ...pupil, id: `pupil ${id}`, answerId: id }))
      return { code: 200, data }
    }
    const id = path.split('/').pop()
    return { code: 200, data: { id, correctResult: id === '2' ? undefined : {} } }
  })
  const page = useEssayResult(query, async () => (page.work.value = await page.load()))
  return { ...page, calls }
}

it.each([
  ['a batch', { id: '3', batchId: '7' }, '3', ['小明', '第2篇'], 1],
  ['a homework', { id: '1', homeworkId: '8' }, '1', ['小明', '第2篇'], 0],
  ['a shared code', { scene: '%33', batchId: '7', homeworkId: '8' }, '3', [], -1],
])('loads the other essays of %s', async (_, query, id, names, place) => {
  const page = open(query)
  page.work.value = await page.load()
  await flushPromises()
  expect(page.work.value.id).toBe(id)
  expect(page.neighbours.value.map(({ name }) => name)).toEqual(names)
  expect(page.activeIndex.value).toBe(place)
})

it('refuses an essay that is not graded yet', async () => {
  await expect(open({ id: '2' }).load()).rejects.toEqual({ msg: '这篇作文还没有批改结果' })
})

it('asks again for an essay that was changed while a reply was on its way', async () => {
  const { work: essay, load, change, calls } = open({ id: '1' })
  essay.value = await load()
  change({ comment: '好' })
  expect(calls).toHaveLength(1)
  // Not awaited, so the next change meets a pending reply and causes the third request.
  void load()
  change({ comment: '很好' })
  await flushPromises()
  expect(calls).toHaveLength(3)
})

it('has the other essays, too, when a second try succeeds', async () => {
  stubService(() => Promise.reject(new Error('offline')))
  const page = useEssayResult({ id: '1', batchId: '7' }, () => {})
  await expect(page.load()).rejects.toThrow()
  // Called only for its stub, which replaces the failing service.
  open({ id: '1' })
  await page.load()
  await flushPromises()
  expect(page.neighbours.value).toHaveLength(2)
})

it('keeps the current essay when the next one fails to load', async () => {
  open({ id: '1', batchId: '7' })
  // This `refresh` leaves `work` alone, so essay 1 stays current after the move to index 1, essay
  // 3.
  const page = useEssayResult({ id: '1', batchId: '7' }, () => page.load())
  page.work.value = await page.load()
  await flushPromises()
  page.activeIndex.value = 1
  await flushPromises()
  expect((await page.load()).id).toBe('1')
})
