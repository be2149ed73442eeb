import { expectTypeOf } from 'vitest'
import type { WithBody } from '@service/core/http/declaredCalls'
import { textReply } from '@service/core/http/reply'
import { openRoute, route, type TeacherCall } from './route'

/* Never run: `npm run types` fails when one of the marked mistakes compiles. */

const rename = '/user/record/info/updateName/:id'
const quota = '/user/record/info/today/submit'
const version = '/user/auth/info/version'
const activities = '/user/marketing/popups/showList'
const weChatIds = '/user/auth/login/wx/info'
const report = '/user/record/export/word/v2/:id'
const activity = { id: '', imgUrl: '', activityId: '' }

route('POST', rename, ({ params, body }) => {
  expectTypeOf(params).toEqualTypeOf<{ id: string }>()
  expectTypeOf(body).toEqualTypeOf<{ name: unknown }>()
})
route('GET', weChatIds, ({ query }) => ({ openid: query.code }))
route('GET', quota, async () => ({ remainNum: 1 }))
route('GET', version, () => ({ version: 1, apkInfo: { fileUrl: '' } }))
route('GET', activities, () => [activity])
route('GET', '/user/record/info/scoreStatus/:id', () => ({ status: 'Uploaded' }))
route('GET', report, async () => textReply('', 200))

// @ts-expect-error: wrong path
route('GET', '/user/record/info/today/submitted', () => ({ remainNum: 1 }))
// @ts-expect-error: wrong method
openRoute('POST', quota, () => ({ remainNum: 1 }))
// @ts-expect-error: wrong path value
route('POST', rename, ({ params }) => void params.essayId)
// @ts-expect-error: wrong body field
route('POST', rename, ({ body }) => void body.title)
// @ts-expect-error: wrong query field
route('GET', weChatIds, ({ query }) => ({ openid: query.wxCode }))
// @ts-expect-error: a helper reads a body field that the call doesn't declare
route('POST', rename, (call: TeacherCall & WithBody<{ title: string }>) => void call)
// @ts-expect-error: a helper reads the body without naming its fields
route('POST', rename, (call: TeacherCall) => void call.body)
// @ts-expect-error: no teacher without a session
openRoute('POST', rename, ({ teacher }) => void teacher)

// @ts-expect-error: renamed reply field
route('GET', quota, () => ({ remaining: 1 }))
// @ts-expect-error: wrong type of a reply field
route('GET', quota, () => ({ remainNum: '1' }))
// @ts-expect-error: misspelt optional field beside a correct one
route('GET', version, () => ({ version: 1, forceUpdat: true }))
// @ts-expect-error: the same, asynchronously
openRoute('GET', version, async ({ urlOf }) => ({ version: 1, wgtFileURL: urlOf('/') }))
// @ts-expect-error: the same, nested
route('GET', version, () => ({ apkInfo: { versionName: '', fileURL: '' } }))
// @ts-expect-error: the same, in one branch only
route('GET', version, ({ token }) => (token ? { version: 1 } : { version: 1, force: true }))
// @ts-expect-error: a stored field leaks into a list
route('GET', activities, () => [{ ...activity, teacherId: '' }])
// @ts-expect-error: missing reply
route('GET', quota, () => {})
// @ts-expect-error: a reply where none is declared
route('POST', rename, () => true)
// @ts-expect-error: a file where data is declared
route('GET', quota, () => textReply('', 200))
// @ts-expect-error: data where a file is declared
route('GET', report, () => 'text')
