/*
 * Checks the list of pupils against a stubbed class of five, above all what happens when replies
 * come late, fail or cover only a search. Requests stay open until a test answers them, so each
 * test decides the order of the replies. The counts per comment tab are worked out by the list
 * itself, which is why several tests follow them through searches and deletions.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs, toast } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { missingTab, pendingTab, reviewedTab, useSubmissions } from './useSubmissions'

const names = ['王一', '李二', '张三', '赵四', '王五']
const pupils = names.map((studentName, index) => ({
  studentId: index,
  studentName,
  answerId: index < 3 ? `a${index}` : null,
  status: index === 2 ? 'Commented' : 'Submitted',
}))

interface Query {
  status: number
  commentStatus?: number
  studentName: string | null
}

/** Three have handed in, one of them has a comment, and two are missing. */
function listed({ status, commentStatus, studentName }: Query, deleted: string) {
  // An empty `deleted` matches no name, so everybody stays.
  const submitted = pupils.slice(0, 3).filter((pupil) => pupil.studentName !== deleted)
  const ofTab = submitted.filter(
    (pupil) => (pupil.status === 'Commented') === (commentStatus === 2),
  )
  const submittedList = (status === 2 ? pupils.slice(3) : ofTab).filter((pupil) =>
    pupil.studentName.includes(studentName ?? ''),
  )
  // The counts ignore the search and the comment tab; `noteSubmitted` relies on that.
  return {
    submittedList,
    submittedCount: submitted.length,
    notSubmittedCount: 2,
    submitRate: '60%',
  }
}

/** Each request waits until the test answers it. */
function openList() {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const waiting: Array<(works: boolean, deleted: string) => void> = []
  const calls = stubService(
    ({ body }) =>
      new Promise((resolve) => {
        waiting.push((works, deleted) =>
          resolve(
            works
              ? { code: 200, data: listed(body as Query, deleted) }
              : { code: 500, msg: '服务繁忙' },
          ),
        )
      }),
  )
  const report = vi.fn()
  const list = useSubmissions('7', report)
  // The first flush lets the request reach the stub. An answered request leaves `waiting`, so the
  // later ones move down by one.
  const answer = async (request = 0, { works = true, deleted = '' } = {}) => {
    await flushPromises()
    waiting.splice(request, 1)[0](works, deleted)
    await flushPromises()
  }
  const shownNames = () => list.pupils.map(({ studentName }) => studentName)
  return { list, report, calls, answer, shownNames }
}

it('tells the opener of a change even when the reply to it comes too late to be shown', async () => {
  const { list, report, answer, shownNames } = openList()
  void list.load()
  void list.showComments(reviewedTab)
  // The newer request is answered first; the older reply then neither replaces the list nor
  // reports a second time.
  await answer(1)
  expect(report).toHaveBeenCalledTimes(1)
  await answer(0)
  expect(report).toHaveBeenCalledTimes(1)
  expect(report).toHaveBeenCalledWith({
    submittedCount: 3,
    notSubmittedCount: 2,
    submitRate: '60%',
  })
  expect(shownNames()).toEqual(['张三'])
})

it('counts the comments of the whole class, not only of those who were searched for', async () => {
  const { list, answer, shownNames } = openList()
  void list.load()
  await answer()
  expect(list.commentCounts).toEqual([2, 1])
  list.keyword = ' 王 '
  void list.load()
  await answer()
  // The search lists one pupil, but the split stays: 3 handed in less 1 reviewed leaves 2 pending.
  expect([shownNames(), list.commentCounts]).toEqual([['王一'], [2, 1]])
  list.keyword = ''
  void list.showComments(reviewedTab)
  await answer()
  expect([shownNames(), list.commentCounts]).toEqual([['张三'], [2, 1]])
})

// After the deletion 2 have handed in, fewer than the 2 + 1 known before. The open tab bears the
// loss: on the reviewed one 2 - 2 leaves 0 reviewed, on the pending one 2 - 1 leaves 1 pending.
it.each([
  { deleted: '张三', tab: reviewedTab, left: [2, 0] },
  { deleted: '王一', tab: pendingTab, left: [1, 1] },
])('counts on after $deleted was searched for and deleted', async ({ deleted, tab, left }) => {
  const { list, answer, shownNames } = openList()
  void list.load()
  await answer()
  list.keyword = deleted
  void list.showComments(tab)
  await answer()
  expect([shownNames(), list.commentCounts]).toEqual([[deleted], [2, 1]])
  void list.load()
  await answer(0, { deleted })
  expect([shownNames(), list.commentCounts]).toEqual([[], left])
})

it('names all who are missing, also while only some of them are listed', async () => {
  const { list, calls, answer, shownNames } = openList()
  list.keyword = '王'
  void list.show(missingTab)
  await answer()
  expect(shownNames()).toEqual(['王五'])
  // The list on the screen was searched for, so it can't serve as the full one and a request
  // without a name is made.
  const every = list.everyMissing()
  await answer()
  expect((await every).map(({ studentName }) => studentName)).toEqual(['赵四', '王五'])
  expect(calls.at(-1)!.body).toEqual({ status: 2, studentName: null })

  list.keyword = ''
  void list.load()
  await answer()
  expect(await list.everyMissing()).toHaveLength(2)
  const latest = list.everyMissing({ isLatest: true })
  await answer()
  expect(await latest).toHaveLength(2)
  // The search, the full request, the load without a keyword and the latest one. The plain call
  // before `isLatest` reused the loaded list.
  expect(calls).toHaveLength(4)
})

it('a failed load is neither an empty list nor the end of the one on the screen', async () => {
  const { list, answer, shownNames } = openList()
  void list.load()
  await answer(0, { works: false })
  expect([list.failure, shownNames()]).toEqual(['服务繁忙', []])
  void list.load()
  await answer()
  void list.load()
  expect(shownNames()).toEqual(['王一', '李二'])
  toast('点评可能已经提交')
  await answer(0, { works: false })
  // With works on the screen, a failed reload keeps them, sets no failure and leaves the earlier
  // toast in place.
  expect([list.failure, shownNames()]).toEqual(['', ['王一', '李二']])
  expect(dialogs.toast?.text).toBe('点评可能已经提交')
  void list.show(missingTab)
  // The expectation is attached before the replies, so the rejection has a handler when it comes.
  // Two requests are waiting here, one of the tab and one of `everyMissing`, hence two answers.
  const every = expect(list.everyMissing()).rejects.toMatchObject({ msg: '服务繁忙' })
  await answer(0, { works: false })
  await answer(0, { works: false })
  await every
  expect(list.failure).toBe('服务繁忙')
})

it('forgets which works were collapsed once they have left the list', async () => {
  const { list, answer } = openList()
  void list.load()
  await answer()
  list.collapsed.add('a0')
  void list.load()
  await answer()
  expect([...list.collapsed]).toEqual(['a0'])
  // The reviewed tab lists only 张三, so the key of the first work is dropped; the reload of the
  // same tab above kept it.
  void list.showComments(reviewedTab)
  await answer()
  expect([...list.collapsed]).toEqual([])
})
