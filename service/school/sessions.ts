import { Refusal } from '@service/core/http/refusal'
import type { PushMessage } from '@service/core/push'
import type { Context, JobContext } from '@service/core/service'
import { defineTable } from '@service/core/tables'
import { teachers } from './teachers'

export interface Session {
  teacherId: string
  expireTime: number
  /** The installation that push messages go to; empty when the app sent none. */
  cid: string
  /** The teacher has just verified the account's phone number, and may change it until then. */
  phoneVerifiedUntil?: number
}

/** By token. */
export const sessions = defineTable<Session>({ belongsTo: { teacherId: teachers } })

/** The session of a token and its teacher; nothing when the session has ended. */
export function sessionOf({ state, clock }: Context, token: string) {
  const session = sessions(state).get(token)
  const teacher = teachers(state).get(session?.teacherId)
  return session && teacher && session.expireTime > clock.now() ? { teacher, session } : undefined
}

/** The teacher who has opened a web page: the app adds the session's token to its address. */
export const visitorOf = (context: Context, query: URLSearchParams) =>
  sessionOf(context, query.get('token') ?? '')?.teacher

export function requireSession(context: Context, token: string) {
  const signedIn = sessionOf(context, token)
  if (!signedIn) throw new Refusal(2001, '登录已过期，请重新登录')
  return signedIn
}

/** Reaches every phone on which this teacher was the last to sign in. */
export function pushToTeacher(
  { state, push }: JobContext,
  teacherId: string,
  message: PushMessage,
) {
  const lastTeachers = new Map<string, string>()
  for (const session of sessions(state).all()) lastTeachers.set(session.cid, session.teacherId)
  for (const [cid, id] of lastTeachers) if (cid && id === teacherId) push?.(cid, message)
}
