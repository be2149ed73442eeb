import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import {
  reviewedTab,
  useSubmissions,
} from '@/pages/homework/common/components/detail/useSubmissions'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { newComment } from './commentForm'
import { deleteTeacherComment } from './deleteTeacherComment'
import { sendComment } from './sendComment'
import { useBatch } from './useBatch'

interface Work {
  answerId: string | null
  studentName?: string
  comments?: Array<{ id?: string; content: string }>
  score?: string
  isExcellent?: boolean
}

/** A list that the test can change on the service. */
async function openList(works: Work[], commentTab = 0) {
  const service = { works }
  const calls = stubService(({ method, body }) => {
    if (method !== 'POST') return { code: 200, data: null }
    const { studentName } = body as { studentName: string | null }
    const found = service.works.filter(({ answerId }) => !studentName || studentName === answerId)
    return { code: 200, data: { submittedList: found, submittedCount: 5 } }
  })
  const list = useSubmissions('7', vi.fn())
  await list.showComments(commentTab)
  return {
    list,
    service,
    deleted: () => calls.filter(({ method }) => method === 'DELETE'),
    sent: () => calls.filter(({ path }) => /comment/i.test(path)).map(({ body }) => body),
    /** The ids of the comments that were deleted, and of the works that got one, in their order. */
    changes: () =>
      calls.flatMap(({ path }) => (/comment\//.test(path) ? path.split('/').at(-1) : [])),
  }
}

it('deletes a comment by its own id only, and a work without any waits for one again', async () => {
  const { list, deleted } = await openList(
    [
      { answerId: 'a', comments: [{ content: '好' }] },
      {
        answerId: 'b',
        comments: [
          { id: 'b1', content: '一' },
          { id: 'b2', content: '二' },
        ],
      },
    ],
    reviewedTab,
  )
  const remove = async (place: number) => {
    const work = list.pupils[place]
    const deletion = deleteTeacherComment(list, work, work.comments[0])
    dialogs.modals[0]?.answer('confirmed')
    await deletion
  }

  await remove(0)
  expect([dialogs.toast?.text, deleted()]).toEqual(['暂无可删除的点评记录', []])
  await remove(1)
  expect(list.pupils[1]).toMatchObject({ isCommented: true, comments: [{ content: '二' }] })
  expect(list.commentCounts).toEqual([3, 2])
  await remove(1)
  expect(list.pupils.map(({ answerId }) => answerId)).toEqual(['a'])
  expect(list.commentCounts).toEqual([4, 1])
  expect(deleted().map(({ path }) => path.split('/').at(-1))).toEqual(['b1', 'b2'])
})

it('picks works that wait for a comment until she searches or changes the tab, and forgets the others', async () => {
  const { list, service } = await openList([
    { answerId: 'a' },
    { answerId: 'b' },
    { answerId: 'c' },
    { answerId: null, studentName: '王一' },
  ])
  const batch = useBatch(list)
  batch.start()
  for (const place of [2, 0, 1, 3]) batch.toggle(list.pupils[place])
  expect([batch.ids, dialogs.toast?.text]).toEqual([['c', 'a', 'b'], '该学生暂不可批量点评'])

  service.works = [{ answerId: 'b', comments: [{ content: '好' }] }, { answerId: 'c' }]
  await list.load()
  expect([batch.isOn, batch.ids]).toEqual([true, ['c']])

  list.keyword = 'c'
  await list.load()
  expect([batch.isOn, batch.ids]).toEqual([false, []])
  batch.start()
  batch.toggle(list.pupils[0])
  void list.showComments(reviewedTab)
  expect([batch.isOn, batch.ids]).toEqual([false, []])
  await flushPromises()
  batch.start()
  expect([batch.isOn, dialogs.toast?.text]).toEqual([false, '暂无可批量点评的学生'])
})

it('comments only on those whom no colleague has commented on meanwhile, and says so', async () => {
  const { list, service, sent } = await openList([{ answerId: 'a' }, { answerId: 'b' }])
  const commented = { everyWork: list.everyWork, picked: ['b', 'a', 'deleted'] }
  service.works = [{ answerId: 'a', comments: [{ content: '好' }] }, { answerId: 'b' }]
  expect(await sendComment(newComment(), commented)).toBe(
    '已点评1人，1人刚刚已有点评，没有重复点评',
  )
  expect(sent()).toMatchObject([{ answerIds: ['b'], form: { score: '已阅' } }])
  service.works = service.works.slice(0, 1)
  await expect(sendComment(newComment(), { ...commented, picked: ['a'] })).rejects.toMatchObject({
    msg: '1人刚刚已有点评，没有重复点评',
    mayHaveWorked: false,
  })
  await expect(sendComment(newComment(), { ...commented, picked: ['b'] })).rejects.toMatchObject({
    msg: '所选作业已被删除',
  })
})

it('leaves the marks of works whose comment was deleted', async () => {
  const works = [{ answerId: 'a', score: 'A+', isExcellent: true }, { answerId: 'b' }]
  const { list, sent } = await openList(works)
  await sendComment(newComment(), { everyWork: list.everyWork, picked: ['a', 'b'] })
  expect(sent()).toMatchObject([
    { score: 'A+', isExcellent: true },
    { answerIds: ['b'], form: { score: '已阅', isExcellent: false } },
  ])
})

const older = { id: 'c1', content: '书写认真' }
it.each([
  { state: 'has arrived', before: [], now: [older], text: '书写认真', calls: [] },
  { state: 'was changed since', before: [], now: [older], text: '书写工整', calls: ['c1', 'a'] },
  {
    state: 'has arrived without an id',
    before: [],
    now: [{ content: '书写认真' }],
    text: '书写工整',
    calls: ['a'],
  },
  {
    state: 'is only like an older one',
    before: [older],
    now: [older],
    text: '书写认真',
    calls: ['a'],
  },
])('after a lost reply, knows a comment that $state', async ({ before, now, text, calls }) => {
  const { list, service, changes } = await openList([{ answerId: 'a', comments: before }])
  const [submission] = list.pupils
  const earlier = { ...newComment(submission), text: '书写认真' }
  service.works = [{ answerId: 'a', comments: now }]
  const commented = { everyWork: list.everyWork, submission, picked: [], earlier }
  await sendComment({ ...earlier, text }, commented)
  expect(changes()).toEqual(calls)
})
