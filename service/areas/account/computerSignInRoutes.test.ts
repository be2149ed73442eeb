// @vitest-environment node
import { afterAll, beforeAll, expect, it } from 'vitest'
import { newTeacher, sampleTeacher } from '@service/school/samples'
import { startServer, type LocalServer } from '@service/server'
import { callAsTeacher, callService, type CallService } from '@service/testing'
import { computerTickets } from './computerSignInRoutes'

let server: LocalServer
let call: CallService

// The tests share one server and its state, so each asks for a ticket or makes codes of its own.
beforeAll(async () => {
  server = await startServer()
  call = callService(server)
})
afterAll(() => server.close())

const login = '/user/auth/login'
const newTicket = async () => (await call('POST', `${login}/computer`)).data
/**
 * Polls as the computer does, with the ticket in the path and the secret in the body.
 */
const stateOf = ({ ticket, secret }: Record<string, string>) =>
  call('POST', `${login}/computer/${ticket}`, { body: { secret } })
/**
 * The account is the same for both kinds, so a WeChat code and a phone code lead to the same ids
 * and number.
 */
const phoneCode = (kind: string) => `${kind}.account1.${Date.now()}.x1`

it('signs a computer in for the first phone that confirms it, and for nobody else', async () => {
  const computer = await newTicket()
  const scan = `${login}/wx/scanned/${computer.ticket}`
  // This call has no session, so the scan claims nothing and the ticket stays open for the phone
  // below.
  expect((await call('GET', scan)).data).toBe(false)
  expect((await stateOf(computer)).data).toMatchObject({ signedIn: false })

  const phone = await callAsTeacher(server)
  expect((await phone('GET', scan)).data).toBe(true)
  expect((await stateOf(computer)).data).toEqual({
    signedIn: true,
    nickName: sampleTeacher.nickName,
  })
  // This session is valid too, but the ticket already holds the first teacher's id, which a later
  // scan can't replace.
  const other = await callAsTeacher(server, newTeacher)
  expect((await other('GET', scan)).code).toBe(1002)
  // Knowing the QR code is not enough to poll as the computer.
  expect((await stateOf({ ...computer, secret: computer.ticket })).code).toBe(1002)
})

it('lets a ticket expire', async () => {
  const computer = await newTicket()
  // Expired tickets are deleted when the next one is requested, so this one is still in the table
  // and meets the time check.
  computerTickets(server.state).get(computer.ticket)!.expireTime = 0
  expect((await stateOf(computer)).code).toBe(1002)
  const phone = await callAsTeacher(server)
  expect((await phone('GET', `${login}/wx/scanned/${computer.ticket}`)).code).toBe(1002)
})

it('signs a phone in by the number that WeChat knows, each code once', async () => {
  const { data: ids } = await call('GET', `${login}/wx/info?code=${phoneCode('wx')}`)
  const body = { code: phoneCode('phone'), openId: ids.openid, unionId: ids.unionid }
  const first = await call('POST', `${login}/wx/loginByCode`, { body })
  expect(first.data.userInfo.phone).toMatch(/^139\d{8}$/)
  expect((await call('POST', `${login}/wx/loginByCode`, { body })).code).toBe(1001)

  // The added 2 turns the last part into x12, so the code differs from the first even within the
  // same millisecond.
  const withoutIds = { code: `${phoneCode('phone')}2`, openId: null, unionId: null }
  const second = await call('POST', `${login}/wx/loginByCode`, { body: withoutIds })
  expect(second.data.userInfo).toEqual(first.data.userInfo)
  // The ending is x1 again, but the kind alone is enough for a refusal: a WeChat code can't stand
  // in for a phone code.
  const wrongKind = { ...withoutIds, code: phoneCode('wx') }
  expect((await call('POST', `${login}/wx/loginByCode`, { body: wrongKind })).code).toBe(1001)
})
