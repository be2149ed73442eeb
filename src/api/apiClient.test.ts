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
const ended = { code: 2001, msg: '登录已过期' }

it('reaches the same address with and without a leading slash, without absent query values', async () => {
  const calls = stubService(() => ({ code: 200 }))
  await apiClient.get('/a/b', { params: { q: '作 文', n: 0, none: undefined, nil: null } })
  await apiClient.get('a/b')
  await apiClient.delete('/a/b', { data: { id: 1 } })
  expect(calls.map(({ method, path, body }) => [method, path, body])).toEqual([
    ['GET', `/a/b?q=${encodeURIComponent('作 文')}&n=0`, undefined],
    ['GET', '/a/b', undefined],
    ['DELETE', '/a/b', { id: 1 }],
  ])
})

it('sends the token held at the moment of the call, an empty one when signed out', async () => {
  const calls = stubService(() => ({ code: 200 }))
  await apiClient.get('/a')
  useUserStore().setLoginInfo(session('t1'))
  await apiClient.post('/a')
  expect(calls.map(({ headers }) => [headers.token, headers['x-client-source']])).toEqual([
    ['', 'app'],
    ['t1', 'app'],
  ])
})

describe('reply envelope', () => {
  it.each([
    [{ code: 200 }, {}],
    [{ code: 200, data: null }, null],
    [{ code: 200, data: 0 }, 0],
    [{ code: 200, data: [] }, []],
  ])('%j yields %j', (body, result) => expect(unwrap(body)).toEqual(result))

  it.each([[{ code: '200', data: 1 }], [{ code: 1002, msg: '没有' }], ['Bad Gateway']])(
    '%j fails as it came',
    (body) => {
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
    for (const answer of [() => undefined, () => Promise.reject(new Error())]) {
      stubService(answer)
      const error = await apiClient.get('/a').catch((reason) => reason)
      expect(error).toBeInstanceOf(Error)
      expect([failureMessage(error, '系统错误'), failureCode(error)]).toEqual([
        '系统错误',
        undefined,
      ])
    }
  })
})

describe('code 2001', () => {
  it('ends the session, and the call still fails with the envelope', async () => {
    await openTestPage('/pages/index/index')
    const user = useUserStore()
    user.setLoginInfo(session('t1'))
    stubService(() => ended)
    await expect(apiClient.get('/a')).rejects.toEqual(ended)
    expect(user.token).toBe('')
  })

  it('leaves the session that has replaced the one of the call', async () => {
    const user = useUserStore()
    user.setLoginInfo(session('t1'))
    stubService(() => {
      user.setLoginInfo(session('t2'))
      return ended
    })
    await expect(apiClient.get('/a')).rejects.toEqual(ended)
    expect(user.token).toBe('t2')
  })

  it('says nothing about the session on a call that needs none, or that takes the raw reply', async () => {
    const user = useUserStore()
    user.setLoginInfo(session('t1'))
    stubService(() => ended)
    await expect(apiClient.post('/sms', {}, { withoutSession: true })).rejects.toEqual(ended)
    await expect(apiClient.get('/a', { replyType: 'blob' })).resolves.toMatchObject({ status: 200 })
    expect(user.token).toBe('t1')
  })
})
