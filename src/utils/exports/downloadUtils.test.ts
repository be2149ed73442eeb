/*
 * Runs the exports against a local HTTP server, so headers and bytes make a real trip. A test sets
 * `answer` before it starts a download, and `received` then holds the headers that came with it.
 * `openedFile` waits for the viewer, notes what it was given, closes it and reads the file back
 * from storage. The documents are emptied before each test, because a name already taken changes
 * the path.
 */
import { createServer, type IncomingHttpHeaders, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { dialogs, showLoading } from '@/platform/dialogs'
import { listFiles, readFile, removeFile } from '@/platform/files'
import { layers } from '@/platform/layers'
import { openPage } from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage } from '@/testSupport'
import {
  downloadAndOpen,
  downloadWordByPost,
  openBase64File,
  openReturnedFile,
} from './downloadUtils'

/** Stubs a service that sends this reply to every request. */
const answer = { status: 200, body: Buffer.from('') }
let received: IncomingHttpHeaders
let server: Server
let url: string

beforeAll(async () => {
  server = createServer((request, response) => {
    // The server's port makes it another origin than the page. `Headers` admits the token and
    // client headers of the POST download.
    for (const header of ['Origin', 'Headers']) {
      response.setHeader(`Access-Control-Allow-${header}`, '*')
    }
    // The browser's CORS preflight.
    if (request.method === 'OPTIONS') return response.end()
    // Set after the preflight has returned, so these are the headers of the download itself.
    received = request.headers
    response.writeHead(answer.status).end(answer.body)
  })
  // Port 0 lets the system pick a free one, which is known only once the server listens.
  await new Promise<void>((done) => server.listen(0, done))
  url = `http://localhost:${(server.address() as AddressInfo).port}/report`
})
afterAll(() => void server.close())
beforeEach(async () => {
  for (const path of await listFiles('documents')) await removeFile(path)
  useUserStore().token = 'session'
  dialogs.toast = undefined
  // `downloadWordByPost` shows no notice itself, so one must be up for a test to see it taken
  // down.
  showLoading('正在生成中……')
})

/**
 * A detour through text would damage these bytes, as 255 never occurs in UTF-8.
 */
const file = Buffer.from([0x50, 0x4b, 0, 255])
/**
 * Sent with status 200, so only its content tells it from a file.
 */
const envelope = Buffer.from('{"code":500,"msg":"系统繁忙"}')

/** The file that the document viewer was opened with. */
async function openedFile(getting: Promise<unknown>) {
  // The reply takes real time, so this polls until the viewer is there.
  await vi.waitFor(() => expect(layers).toHaveLength(1))
  const { props, close } = layers[0]
  const { path, title } = props as { path: string; title: string }
  // The next call of this helper expects exactly one layer again.
  close()
  await getting
  return { path, title, bytes: Buffer.from(await (await readFile(path)).arrayBuffer()) }
}

it('an earlier download of that name stays, and the new one opens', async () => {
  Object.assign(answer, { status: 200, body: file })
  const first = await openedFile(downloadAndOpen(url, '../报告.docx'))
  // The slash becomes an underscore in the path, while the title keeps the name as given.
  expect(first).toEqual({ path: 'documents/.._报告.docx', title: '../报告.docx', bytes: file })
  // A download by URL sends no token, although the store holds one.
  expect(received.token).toBeUndefined()
  expect(dialogs.loading).toBeUndefined()

  answer.body = Buffer.from('corrected')
  // `createFile` fails on the taken name, so the bytes go to a temporary file and the first
  // document keeps its own.
  const second = await openedFile(downloadAndOpen(url, '../报告.docx'))
  expect(second.path).toMatch(/^tmp\//)
  expect(second.bytes).toEqual(answer.body)
  expect(Buffer.from(await (await readFile(first.path)).arrayBuffer())).toEqual(file)
})

it('sends the session token with a POST download', async () => {
  Object.assign(answer, { status: 200, body: file })
  const opened = await openedFile(downloadWordByPost(url, { type: 'polish' }, '润色.docx'))
  expect(opened).toEqual({ path: 'documents/润色.docx', title: '润色.docx', bytes: file })
  expect(received).toMatchObject({ token: 'session', 'x-client-source': 'app' })
})

it.each([
  ['a refusal', 500, file],
  ['nothing', 200, Buffer.from('')],
  ['a failure in place of the file', 200, envelope],
])('keeps and opens nothing when the service sends %s', async (_, status, body) => {
  Object.assign(answer, { status, body })
  for (const get of [
    () => downloadAndOpen(url, 'a.pdf'),
    () => downloadWordByPost(url, {}, 'a.pdf'),
  ]) {
    await get()
    expect(dialogs).toMatchObject({ toast: { text: '导出失败' }, loading: undefined })
    // Cleared so that the second function has to show its own toast.
    dialogs.toast = undefined
  }
  expect(await listFiles('documents')).toEqual([])
  expect(layers).toHaveLength(0)
})

it('opens a file that came within a reply, byte for byte', async () => {
  // Everything up to the comma is cut off before decoding. Plain Base64 has no comma and is
  // decoded whole.
  const data = `data:application/pdf;base64,${file.toString('base64')}`
  const opened = await openedFile(openBase64File(data, '二维码.pdf'))
  expect(opened).toEqual({ path: 'documents/二维码.pdf', title: '二维码.pdf', bytes: file })

  // `atob` throws on this text, which counts as a failure to write.
  await openBase64File('这不是文件', 'b.pdf')
  expect(dialogs.toast?.text).toBe('文件写入失败')
})

it('opens a table that the service returns, under a name that every system accepts', async () => {
  const title = '四年级/2班: 成绩*.xlsx'
  const opening = openReturnedFile(async () => file.toString('base64'), title)
  // The notice is up as soon as the call is made, before the request has answered.
  expect(dialogs.loading).toBe('正在生成中……')
  const opened = await openedFile(opening)
  // The slash, the colon and the asterisk each become an underscore; the space stays.
  expect(opened).toMatchObject({ path: 'documents/四年级_2班_ 成绩_.xlsx', bytes: file })
  expect(dialogs.loading).toBeUndefined()

  // A name given by the service takes precedence over the caller's.
  const named = { base64: file.toString('base64'), fileName: '3/4班.xlsx' }
  expect(await openedFile(openReturnedFile(async () => named, title))).toMatchObject({
    path: 'documents/3_4班.xlsx',
    bytes: file,
  })
})

// Only a refusal brings a reason of its own. The others fall back to `failed`, which also serves
// as `ifNotWritten` when that is not given.
it.each([
  ['the service refuses', () => Promise.reject({ code: 500, msg: '系统繁忙' }), '系统繁忙'],
  ['nobody answers', () => Promise.reject(new Error('offline')), '下载失败'],
  ['the reply is empty', async () => '', '下载失败'],
  ['the reply is no file', async () => '这不是文件', '下载失败'],
])('says why no returned file opens when %s', async (_, request, notice) => {
  expect(await openReturnedFile(request, 'c.pdf', { failed: '下载失败' })).toBe(false)
  expect(dialogs).toMatchObject({ toast: { text: notice }, loading: undefined })
  expect(await listFiles('documents')).toEqual([])
})

it.each([
  ['the file', async () => file.toString('base64')],
  ['a failure', () => Promise.reject({ code: 500, msg: '系统繁忙' })],
])('covers no other page with %s once the teacher has left', async (_, reply) => {
  await openTestPage('/pages/index/index')
  // The executor runs at once, so `answerNow` already releases the reply when it is called below.
  let answerNow = () => {}
  const waiting = new Promise<void>((resolve) => (answerNow = resolve))
  const opening = openReturnedFile(() => waiting.then(reply), 'd.xlsx')
  expect(dialogs.loading).toBe('正在生成中……')
  await openPage('/pages/zw/index?id=1')
  expect(dialogs.loading).toBeUndefined()

  // This notice belongs to the page opened since. The late reply must neither hide it nor add a
  // toast or a viewer, whether it brings a file or a failure.
  showLoading('正在打开')
  answerNow()
  expect(await opening).toBe(false)
  expect(layers).toHaveLength(0)
  expect(dialogs).toMatchObject({ toast: undefined, loading: '正在打开' })
})
