/*
 * Checks how `apiClient` builds a request and what it makes of the reply, with a stub in place of
 * the service. The first tests compare the recorded method, path, body and headers. The later ones
 * follow the envelope: code 200 yields its data, other codes reject with the envelope itself, and
 * 2001 may also end the session in the user store. Tests that need a session sign in first,
 * because the client reads the token from that store.
 */
import { describe, expect, it } from 'vitest'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, stubService } from '@/testSupport'
import { apiClient, unwrap } from './apiClient'
import { failureCode, failureMessage } from './failure'

const session = (token: string) => ({
  token,
  expireTime: Date.now() + 60_000,
  userInfo: { id: 1 },
})
/** These tests are about the transport, whatever calls are declared. */
const untyped = apiClient as unknown as Record<
  'get' | 'post' | 'put' | 'delete',
  (path: string, ...args: unknown[]) => Promise<unknown>
>
const ended = { code: 2001, msg: '登录已过期' }

it('reaches the same address with and without a leading slash, without absent query values', async () => {
  const calls = stubService(() => ({ code: 200 }))
  // Zero is a value and stays in the query as `n=0`; only undefined and null are left out.
  await untyped.get('/a/b', { params: { q: '作 文', n: 0, none: undefined, nil: null } })
  await untyped.get('a/b')
  await untyped.delete('/a/b', { data: { id: 1 } })
  expect(calls.map(({ method, path, body }) => [method, path, body])).toEqual([
    ['GET', `/a/b?q=${encodeURIComponent('作 文')}&n=0`, undefined],
    ['GET', '/a/b', undefined],
    ['DELETE', '/a/b', { id: 1 }],
  ])
})

it('fills in path values, encoded, and takes the body and options from the arguments after them', async () => {
  const calls = stubService(() => ({ code: 200 }))
  await untyped.get('/a/:id', { id: '../b?c#d' }, { params: { q: 1 } })
  // Two traps in one path: `:id` is also the start of `:idType`, and the value `:idType` looks
  // like a placeholder. It must come out as `%3AidType` and not be filled in with 3.
  await untyped.post('/a/:id/:idType', { id: ':idType', idType: 3 }, { name: 'n' })
  // In a string replacement, `$&` would stand for the matched text, so it has to arrive literally,
  // as `%24%26`. The only object given holds path values, hence no body is sent.
  await untyped.put('/a/:id/b', { id: '$&' })
  await untyped.delete('/a/:id', { id: 1 }, { data: { all: true } })
  expect(calls.map(({ method, path, body }) => [method, path, body])).toEqual([
    ['GET', '/a/..%2Fb%3Fc%23d?q=1', undefined],
    ['POST', '/a/%3AidType/3', { name: 'n' }],
    ['PUT', '/a/%24%26/b', undefined],
    ['DELETE', '/a/1', { all: true }],
  ])
})

it('sends the token held at the moment of the call, an empty one when signed out', async () => {
  const calls = stubService(() => ({ code: 200 }))
  await untyped.get('/a')
  // Signing in between two calls of the same client shows that the token isn't fixed when the
  // client is created.
  useUserStore().setLoginInfo(session('t1'))
  await untyped.post('/a')
  expect(calls.map(({ headers }) => [headers.token, headers['x-client-source']])).toEqual([
    ['', 'app'],
    ['t1', 'app'],
  ])
})

describe('reply envelope', () => {
  // Only a missing `data` becomes an empty record; null, 0 and an empty list are results and come
  // through unchanged.
  it.each([
    [{ code: 200 }, {}],
    [{ code: 200, data: null }, null],
    [{ code: 200, data: 0 }, 0],
    [{ code: 200, data: [] }, []],
  ])('%j yields %j', (body, result) => expect(unwrap(body)).toEqual(result))

  // The code must be the number 200: the text '200' is a failure, even with data beside it.
  it.each([[{ code: '200', data: 1 }], [{ code: 1002, msg: '没有' }], ['Bad Gateway']])(
    '%j fails as it came',
    (body) => {
      // Stays undefined if `unwrap` throws nothing, and the comparison below then fails as it
      // should.
      let thrown: unknown
      try {
        unwrap(body)
      } catch (error) {
        thrown = error
      }
      expect(thrown).toBe(body)
    },
  )

  it('an empty reply and a lost connection fail, with the words of the page', async () => {
    // The first answer is a reply without a body, the second a connection that breaks. Neither has
    // a message or code of its own, so the caller's fallback text is used.
    for (const answer of [() => undefined, () => Promise.reject(new Error())]) {
      stubService(answer)
      const error = await untyped.get('/a').catch((reason) => reason)
      expect(error).toBeInstanceOf(Error)
      expect([failureMessage(error, '系统错误'), failureCode(error)]).toEqual([
        '系统错误',
        undefined,
      ])
    }
  })
})

it('a record that is already gone counts as deleted, unless others were to go with it', async () => {
  const gone = { code: 1002, msg: '作文不存在或已被删除' }
  stubService(() => gone)
  await expect(untyped.delete('/a/:id', { id: 1 })).resolves.toBe(true)
  // With a list of ids in the body, code 1002 can't show that the other records were deleted, so
  // it stays a failure.
  await expect(untyped.delete('/a', { data: { ids: [1, 2] } })).rejects.toEqual(gone)
  await expect(untyped.get('/a')).rejects.toEqual(gone)
})

describe('code 2001', () => {
  it('ends the session, and the call still fails with the envelope', async () => {
    await openTestPage('/pages/index/index')
    const user = useUserStore()
    user.setLoginInfo(session('t1'))
    stubService(() => ended)
    await expect(untyped.get('/a')).rejects.toEqual(ended)
    expect(user.token).toBe('')
  })

  it('leaves the session that has replaced the one of the call', async () => {
    const user = useUserStore()
    user.setLoginInfo(session('t1'))
    stubService(() => {
      // The new sign-in happens while the call is under way: it left with t1, and its 2001 arrives
      // when t2 is already held. Ending the session then would sign out the wrong one.
      user.setLoginInfo(session('t2'))
      return ended
    })
    await expect(untyped.get('/a')).rejects.toEqual(ended)
    expect(user.token).toBe('t2')
  })

  it('says nothing about the session on a call that needs none, or that takes the raw reply', async () => {
    const user = useUserStore()
    user.setLoginInfo(session('t1'))
    stubService(() => ended)
    await expect(untyped.post('/sms', {}, { keepsSession: true })).rejects.toEqual(ended)
    // A raw reply is handed over with its status and not unwrapped, so the 2001 inside it neither
    // rejects the call nor touches the session.
    await expect(untyped.get('/a', { replyType: 'blob' })).resolves.toMatchObject({ status: 200 })
    expect(user.token).toBe('t1')
  })
})
