/*
 * Runs the list of submissions against a stubbed service, together with the two things that work
 * on it: deleting a comment and picking works for a batch. openList loads the list once; after
 * that the tests change the works on the service or the state of the list and look at what
 * follows. The dialogs are read and answered through the shared dialogs object.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import {
  reviewedTab,
  useSubmissions,
} from '@/pages/homework/common/components/detail/useSubmissions'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { deleteTeacherComment } from './deleteTeacherComment'
import { useBatch } from './useBatch'

interface Work {
  answerId: string | null
  studentName?: string
  comments?: Array<{ id?: string; content: string }>
}

/** A list that the test can change on the service. */
async function openList(works: Work[], commentTab = 0) {
  // The stub reads works anew at each request, so a test can replace them and load again.
  const service = { works }
  const calls = stubService(({ method, body }) => {
    if (method !== 'POST') return { code: 200, data: null }
    // The search word arrives as studentName, but the stub compares it with answerId, so searching
    // for "c" finds the work c.
    const { studentName } = body as { studentName: string | null }
    const found = service.works.filter(({ answerId }) => !studentName || studentName === answerId)
    // The count stays 5 however many works are returned; the waiting and the reviewed works must
    // add up to it.
    return { code: 200, data: { submittedList: found, submittedCount: 5 } }
  })
  const list = useSubmissions('7', vi.fn())
  await list.showComments(commentTab)
  return {
    list,
    service,
    deleted: () => calls.filter(({ method }) => method === 'DELETE'),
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
    // The deletion can't be awaited yet, as it waits for the answer given on the next line. For a
    // comment without an id no modal opens, hence the optional call.
    const deletion = deleteTeacherComment(list, work, work.comments[0])
    dialogs.modals[0]?.answer('confirmed')
    await deletion
  }

  await remove(0)
  expect([dialogs.toast?.text, deleted()]).toEqual(['暂无可删除的点评记录', []])
  await remove(1)
  // One comment is left, so the work stays reviewed and the counts don't move. Only deleting the
  // last one shifts them to 4 and 1 and takes the work off this tab.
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
  // The ids keep the order of picking. The last pupil has no answerId and is refused with a toast.
  for (const place of [2, 0, 1, 3]) batch.toggle(list.pupils[place])
  expect([batch.ids, dialogs.toast?.text]).toEqual([['c', 'a', 'b'], '该学生暂不可批量点评'])

  service.works = [{ answerId: 'b', comments: [{ content: '好' }] }, { answerId: 'c' }]
  await list.load()
  // After the reload a is gone and b has a comment, so only c is still picked.
  expect([batch.isOn, batch.ids]).toEqual([true, ['c']])

  list.keyword = 'c'
  await list.load()
  expect([batch.isOn, batch.ids]).toEqual([false, []])
  batch.start()
  batch.toggle(list.pupils[0])
  // Not awaited on purpose: the picking must end at once, before the new tab has loaded.
  void list.showComments(reviewedTab)
  expect([batch.isOn, batch.ids]).toEqual([false, []])
  await flushPromises()
  batch.start()
  expect([batch.isOn, dialogs.toast?.text]).toEqual([false, '暂无可批量点评的学生'])
})
