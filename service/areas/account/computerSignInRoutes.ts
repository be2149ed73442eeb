import { randomBytes } from 'node:crypto'
import { renderSVG } from 'uqr'
import { minute } from '@service/core/clock'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { defineTable } from '@service/core/tables'
import { openRoute } from '@service/school/route'
import { sessionOf } from '@service/school/sessions'
import { addTeacher, findByPhone, teachers } from '@service/school/teachers'
import { readIdentities, signIn } from './authRoutes'
import { redeemPhoneCode, redeemWeChatCode, verifiedWeChatIds } from './wechat'

/** A computer that waits for a phone to sign it in. */
export interface ComputerTicket {
  /** Known only to the computer; the ticket itself is visible on its screen. */
  secret: string
  expireTime: number
  /** Who signed it in. */
  teacherId?: string
}

/** By the ticket in the QR code. */
export const computerTickets = defineTable<ComputerTicket>({ belongsTo: { teacherId: teachers } })

/** Only this service's own sign-in page makes these calls; the app doesn't. */
declare module '@/api/calls' {
  interface Calls {
    'POST /user/auth/login/computer': {
      again: 'adds'
      reply: { ticket: string; secret: string; address: string; picture: string }
    }
    'POST /user/auth/login/computer/:ticket': {
      again: 'reads'
      body: { secret: string }
      reply: { signedIn: boolean; nickName?: string | null }
    }
  }
}

const ticketLength = 5 * minute
const login = '/user/auth/login'

export const computerSignInRoutes = [
  openRoute('POST', `${login}/computer`, ({ state, clock, urlOf }) => {
    const [ticket, secret] = [12, 24].map((size) => randomBytes(size).toString('hex'))
    const now = clock.now()
    computerTickets(state).deleteWhere(({ expireTime }) => expireTime <= now)
    computerTickets(state).set(ticket, { secret, expireTime: now + ticketLength })
    const address = urlOf(`/pages/index/index?scene=a_${ticket}`)
    return { ticket, secret, address, picture: renderSVG(address) }
  }),

  /** The computer polls this until a phone has signed it in. */
  openRoute('POST', `${login}/computer/:ticket`, ({ state, clock, params, body }) => {
    const ticket = computerTickets(state).get(params.ticket)
    if (!ticket || ticket.secret !== body.secret || ticket.expireTime <= clock.now()) {
      throw expired()
    }
    const teacher = teachers(state).get(ticket.teacherId)
    return { signedIn: Boolean(teacher), nickName: teacher?.nickName }
  }),

  /** A signed-in phone signs the computer in, once. Without a session the reply is false. */
  openRoute('GET', `${login}/wx/scanned/:ticket`, (call) => {
    const ticket = computerTickets(call.state).get(call.params.ticket)
    if (!ticket || ticket.expireTime <= call.clock.now()) throw expired()
    const phone = sessionOf(call, call.token)
    if (!phone) return false
    ticket.teacherId ??= phone.teacher.id
    if (ticket.teacherId !== phone.teacher.id) throw expired()
    return true
  }),

  openRoute('GET', `${login}/wx/info`, ({ state, query }) => {
    const { openId, unionId } = redeemWeChatCode(state, query.code ?? '')
    verifiedWeChatIds(state).set(openId, unionId)
    return { openid: openId, unionid: unionId }
  }),

  openRoute('POST', `${login}/wx/loginByCode`, (call) => {
    const phone = redeemPhoneCode(call.state, text(call.body.code))
    const known = findByPhone(call.state, phone)
    const identities = readIdentities(call, known, call.body)
    return signIn(call, Object.assign(known ?? addTeacher(call.state, { phone }), identities))
  }),
]

const expired = () => new Refusal(1002, '二维码已失效，请刷新后重新扫码')
