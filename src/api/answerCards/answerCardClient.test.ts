/*
 * Runs the answer-card clients against a stubbed service and checks which token goes out and how
 * replies turn into results or errors. A call may need an exchange of the session's token first,
 * so the stubs answer both kinds of request and `isExchange` tells them apart. The exchanged token
 * is held in a module variable that outlives a test, so the tests depend on signing in under a new
 * session name.
 */
import { beforeEach, expect, it } from 'vitest'
import { useUserStore } from '@/stores/modules/user'
import { stubService, type ServiceCall } from '@/testSupport'
import { examCardClient, isHiddenFailure } from './answerCardClient'
import { publishResults } from './examPublication'
import { getScanPupils, getSheetExam, recognizeSheet } from './answerSheets'

const user = () => useUserStore()
const signIn = (token: string) =>
  user().setLoginInfo({ token, expireTime: Date.now() + 60_000, userInfo: { id: 1 } })
/** This test is about the transport, whatever calls are declared. */
const exams = examCardClient as unknown as Record<'get', (path: string) => Promise<unknown>>
const isExchange = ({ path }: ServiceCall) => path === '/user/auth/fc/jwt/token'

let session = 0
// With a repeated name, `getAnswerCardToken` would hand out the token held since an earlier test,
// and the expected exchange would not take place.
beforeEach(() => signIn(`session ${(session += 1)}`))

it('exchanges the session for a token once, and again for the next session', async () => {
  const calls = stubService((call) =>
    isExchange(call) ? { code: 200, data: `card ${call.headers.token}` } : { code: 200 },
  )
  // Both calls start before the exchange has been answered, so they must share its promise rather
  // than a finished token.
  await Promise.all([getSheetExam('1'), getSheetExam('2')])
  signIn('next')
  await getSheetExam('3')
  expect(calls.filter(isExchange)).toHaveLength(2)
  expect(calls.filter((call) => !isExchange(call)).map(({ headers }) => headers.token)).toEqual([
    `card session ${session}`,
    `card session ${session}`,
    'card next',
  ])
})

it('replaces a refused token once, also for calls that were refused together', async () => {
  let exchanges = 0
  const calls = stubService((call) => {
    if (isExchange(call)) return { code: 200, token: `card ${(exchanges += 1)}` }
    return call.headers.token === 'card 1' ? new Response('', { status: 401 }) : { code: 200 }
  })
  await expect(Promise.all([getSheetExam('1'), getSheetExam('2')])).resolves.toHaveLength(2)
  expect(exchanges).toBe(2)
  // One exchange, two refused calls, one more exchange and two repeats make 6. The later of the
  // two drops must not discard a newer token, or there would be a third exchange.
  expect(calls).toHaveLength(6)
})

it('sends nothing without a token, and asks for one again the next time', async () => {
  const calls = stubService(() => ({ code: 2001 }))
  for (let time = 0; time < 2; time += 1) {
    await expect(exams.get('/templates/1')).rejects.toThrow('登录凭证无效，请重新登录')
  }
  // The missing token is noticed before the request is built, so only exchanges are recorded.
  // There are two because an exchange that yields no token is forgotten instead of being held.
  expect(calls.map(isExchange)).toEqual([true, true])
  expect(user().token).not.toBe('')
})

const reply = (status: number, body: string) => new Response(body, { status })

// The long id is above 2^53, so plain JSON parsing would round it; it has to arrive as text. In
// the failures, `message` wins over `error`, and the status is named only when the reply has
// neither.
it.each([
  [reply(200, '{"id":1910000000000000123}'), { id: '1910000000000000123' }],
  [reply(200, '{}'), {}],
  [reply(200, ''), { message: '', mayHaveWorked: true }],
  [reply(502, '{"error":"忙","message":"稍后"}'), { message: '稍后', statusCode: 502 }],
  [reply(500, '{"error":"忙"}'), { message: '忙' }],
  [reply(502, 'Bad'), { message: '请求失败(502)', response: 'Bad' }],
  [reply(429, '{"code":"USED_UP","quota":{"limit":5}}'), { code: 'USED_UP', quota: { limit: 5 } }],
  [reply(200, '{"code":500,"message":"失败"}'), { message: '失败' }],
  [undefined, { message: '网络请求失败' }],
])('exam cards: reply %#', async (answer, result) => {
  stubService((call) => {
    if (isExchange(call)) return { code: 200, data: 'card' }
    if (!answer) throw new Error()
    return answer
  })
  // A rejection becomes a plain value here, so one assertion serves the rows that succeed and
  // those that fail.
  const outcome = await exams.get('/answer-sheet-exam/api/answer-card/a').catch((error) => error)
  expect(outcome).toMatchObject(result)
})

const page = '<html>Bad gateway</html>'

it.each([
  [undefined, [{}, { code: 0 }, { data: null }], [{ code: 500 }, '', null, page]],
  ['nothing' as const, ['', {}], [{ code: 500 }, page, { success: false }]],
  ['data' as const, [{ data: {} }], [{}, { code: 200 }, '', page, { success: false, data: {} }]],
])('needing %s, tells successes from failures with the same status', (needs, good, bad) => {
  // Keeps the bodies that were judged wrongly, so a failing test shows which ones they are.
  expect(good.filter((body) => isHiddenFailure(body, needs))).toEqual([])
  expect(bad.filter((body) => !isHiddenFailure(body, needs))).toEqual([])
})

it('has published results only when the service says what parents see now', async () => {
  const replies = ['', page, '{"success":false}', '{"code":200}', '{"data":{"published":true}}']
  stubService((call) =>
    isExchange(call) ? { code: 200, data: 'card' } : reply(200, replies.shift()!),
  )
  const publish = () =>
    publishResults(
      { examConfigId: '1', classId: '2' },
      { visibleConfig: {}, includePendingReview: false },
    )
  // A publish takes one reply from the list, as exchanges are answered apart. The first four must
  // reject, even `{"code":200}`, since it has no data; the fifth is left for the last line.
  while (replies.length > 1) await expect(publish()).rejects.toThrow()
  await expect(publish()).resolves.toEqual({ published: true })
})

it('answer sheets: a reply of any status is a result, and 2001 signs nobody out', async () => {
  const replies = [reply(409, '{"code":409,"data":{}}'), reply(502, ''), reply(200, page)]
  stubService((call) => {
    // This has to come first: the path of the exchange contains `/user/` too and would otherwise
    // get code 2001.
    if (isExchange(call)) return { code: 200, data: 'card' }
    return call.path.includes('/user/') ? { code: 2001 } : replies.shift()
  })
  const warmUp = { image: '' as const, examId: '1', examConfig: {} }
  await expect(recognizeSheet(warmUp)).resolves.toEqual({ code: 409, data: {} })
  await expect(recognizeSheet(warmUp)).resolves.toEqual({})
  await expect(recognizeSheet(warmUp)).resolves.toEqual({})
  await expect(getScanPupils('1')).rejects.toEqual({ code: 2001 })
  expect(user().token).not.toBe('')
})
