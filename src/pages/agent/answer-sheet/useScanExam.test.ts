/*
 * Loads an exam for scanning against a stubbed service and checks what is there afterwards. The
 * function serve decides what each request gets, by a part of its path; a second call changes the
 * replies for later requests. The tests follow loadExamForScan through success, failure and
 * another try, and then a reload set off by an app event.
 */
import { expect, it, vi } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { useUserStore } from '@/stores/modules/user'
import { stubService } from '@/testSupport'
import { useScanExam } from './useScanExam'

const exam = { id: '1', class_ids: ['10', '20'], blocks: [{ count: 4 }] }
const replies: Record<string, unknown> = {
  '/user/auth/fc/jwt/token': 'card',
  'exam/detail/1': exam,
  '/user/class/student/list/10': [{ id: '101', studentNo: '01', name: '王一' }],
  '/user/class/student/list/20': [{ id: '201', studentNo: '01', name: '李二' }],
  '/user/class/manage/list': [{ id: '20' }, { id: '30' }, { id: '10' }],
  'scan/results': [{ studentNo: '01' }],
}
let sessions = 0

/** Answers with the replies above, apart from those given; undefined is a lost connection. */
function serve(changed: Record<string, unknown> = {}) {
  // Each call logs in with another token, so no two calls share a session.
  const token = `session ${(sessions += 1)}`
  useUserStore().setLoginInfo({ token, expireTime: Date.now() + 60_000, userInfo: { id: 1 } })
  return stubService(({ path }) => {
    const all = { ...replies, ...changed }
    // The first key found in the path wins. A changed reply keeps the place of the one it
    // replaces.
    const name = Object.keys(all).find((part) => path.includes(part))
    // A key given as undefined still exists after the spread, so it is found and throws. A value
    // of 404 becomes a reply with that code, as does a path that matches no key.
    if (name && all[name] === undefined) throw new Error()
    return name && all[name] !== 404 ? { code: 200, data: all[name] } : { code: 404 }
  })
}

it('has the exam, its pupils in the order of its classes, and what was scanned before', async () => {
  serve()
  const scan = useScanExam('1')
  await scan.loadExamForScan()
  expect(scan.exam.value?.questionCount).toBe(4)
  expect(scan.roster.value.map(({ name }) => name)).toEqual(['王一', '李二'])
  // The history is loaded without being awaited by loadExamForScan, so it can arrive later.
  await vi.waitFor(() => expect(scan.history.value).toHaveLength(1))
  // Classes keep the order of the service's list, 20, 30, 10; only 30 goes, as the exam does not
  // name it.
  expect(scan.classList.value.map(({ id }) => id)).toEqual(['20', '10'])
})

// The exam is set last, after the roster, so a failure at any of these steps leaves it undefined.
it.each([
  ['登录凭证无效', { '/user/auth/fc/jwt/token': undefined }],
  ['加载失败', { 'exam/detail/1': undefined }],
  ['获取考试信息失败', { 'exam/detail/1': 404 }],
  ['学生名单加载失败', { '/user/class/student/list/20': undefined }],
])('%s: nothing can be scanned until another try succeeds (%j)', async (text, changed) => {
  serve(changed)
  const scan = useScanExam('1')
  await scan.loadExamForScan()
  expect([scan.failure.value, scan.exam.value]).toEqual([text, undefined])
  serve()
  await scan.loadExamForScan()
  expect([scan.failure.value, scan.exam.value?.id]).toEqual(['', '1'])
})

it('has the pupils and the key as they are in the morning', async () => {
  serve()
  const scan = useScanExam('1')
  await scan.loadExamForScan()
  serve({
    '/user/class/student/list/10': [{ id: '102', studentNo: '01', name: '张二' }],
    'exam/detail/1': { ...exam, answers: { 1: 'B' } },
  })
  appEvents.emit('listsOutdated')
  await vi.waitFor(() => expect(scan.exam.value?.answers).toEqual({ 1: 'B' }))
  // No waiting is needed here: a reload replaces the roster before the exam whose answers were
  // just seen.
  expect(scan.roster.value[0].name).toBe('张二')
})

it('leaves out a class that was dissolved', async () => {
  // A 404 is an answer from the service and counts as an empty class, while a lost connection
  // fails the whole load.
  serve({ '/user/class/student/list/20': 404 })
  const scan = useScanExam('1')
  await scan.loadExamForScan()
  expect([scan.failure.value, scan.exam.value?.id]).toEqual(['', '1'])
  expect(scan.roster.value.map(({ name }) => name)).toEqual(['王一'])
})

it('scans without a roster when the exam has no classes', async () => {
  serve({ 'exam/detail/1': { id: '1' } })
  const scan = useScanExam('1')
  await scan.loadExamForScan()
  expect([scan.exam.value?.id, scan.roster.value]).toEqual(['1', []])
})
