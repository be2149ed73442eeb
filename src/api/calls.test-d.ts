import { expectTypeOf } from 'vitest'
import type { HttpReply } from '@/platform/http'
import { apiClient } from './apiClient'
import type { Calls, Method, Repetition } from './calls'

/* Never run: `npm run types` fails when one of the marked mistakes compiles. */

type AllowedParts<Name> = Name extends `GET /${string}`
  ? 'again' | 'query' | 'reply'
  : Name extends `${Method} /${string}`
    ? 'again' | 'body' | 'reply'
    : never

/** The calls with a malformed name, or with a part that their method can't have. */
type Malformed = {
  [Name in keyof Calls]: keyof Calls[Name] extends AllowedParts<Name> ? never : Name
}[keyof Calls]

export const noMalformedCall = (name: Malformed): never => name

/** The calls that don't say what they do when they are sent again. A GET without the word reads. */
type Unsaid = {
  [Name in keyof Calls]: (Name extends `GET ${string}` ? { again: 'reads' } : unknown) &
    Calls[Name] extends { again: Repetition }
    ? never
    : Name
}[keyof Calls]

export const noUnsaidCall = (name: Unsaid): never => name

const id = '1'
const rename = '/user/record/info/updateName/:id'
const quota = '/user/record/info/today/submit'
const weChatIds = '/user/auth/login/wx/info'
const report = '/user/record/export/word/v2/:id'

expectTypeOf(await apiClient.post(rename, { id }, { name: '' })).toBeVoid()
expectTypeOf(await apiClient.get(quota)).toEqualTypeOf<{ remainNum?: number | null }>()
expectTypeOf(await apiClient.get(weChatIds, { params: { code: '' } })).toHaveProperty('openid')
const file = await apiClient.get(report, { id }, { replyType: 'blob' })
expectTypeOf(file).toEqualTypeOf<HttpReply<Blob>>()

// @ts-expect-error: wrong path
await apiClient.get('/user/record/info/today/submitted')
// @ts-expect-error: a path with its value already in it
await apiClient.delete(`/user/record/info/${id}`)
// @ts-expect-error: wrong method
await apiClient.post(quota)
// @ts-expect-error: missing path values
await apiClient.delete('/user/record/info/:id')
// @ts-expect-error: one of two path values missing
await apiClient.post('/user/record/polish/custom/revoke/:id/:type', { id })
// @ts-expect-error: a path value that may be undefined
await apiClient.post(rename, { id: id as string | undefined }, { name: '' })
// @ts-expect-error: missing body
await apiClient.post(rename, { id })
// @ts-expect-error: wrong body field
await apiClient.post(rename, { id }, { name: '', title: '' })
// @ts-expect-error: wrong type of a body field
await apiClient.post(rename, { id }, { name: 1 })
// @ts-expect-error: a body where none is declared
await apiClient.post('/user/class/manage/list', { id })
// @ts-expect-error: wrong query field
await apiClient.get(weChatIds, { params: { wxCode: '' } })
// @ts-expect-error: a query where none is declared
await apiClient.get(quota, { params: { id } })
// @ts-expect-error: wrong reply field
await apiClient.get(quota).then((reply) => reply.remaining)
// @ts-expect-error: a reply type of the caller's choice
await apiClient.get<string>(quota)
// @ts-expect-error: a repetition would add another one, so the teacher must be asked to look first
await apiClient.post('/user/class/manage/create', {} as never, { ifLost: 'reload' })
// @ts-expect-error: a file has no envelope
await apiClient.get(report, { id })
// @ts-expect-error: not a file
apiClient.fileUrl(quota)
