// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { createClock } from '@service/core/clock'
import { createState } from '@service/core/state'
import { downloadReply } from './reply'
import { createRouter, type Route } from './router'
import { send } from './send'

const testRoute = (method: string, path: string, handle: Route['handle']): Route => ({
  method,
  path,
  handle,
})

const routes = [
  testRoute('POST', '/classes/:id/import', async ({ params, query, form }) => {
    const fields = await form()
    const roster = fields.get('file') as File
    // The router wraps this array in its envelope as `data`; the test below compares it in this
    // order.
    return [params.id, query.mode, fields.get('note'), roster.name, await roster.text()]
  }),
  testRoute('GET', '/export', () =>
    downloadReply(Buffer.from([1, 2]), 'application/pdf', '报告.pdf'),
  ),
]

const clock = createClock()
/**
 * The router spreads these members into each call. Neither handler above uses them, so functions
 * that do nothing are enough.
 */
const service = {
  clock,
  state: createState(),
  urlOf: (path: string) => path,
  push() {},
  announceCode() {},
}
const answer = createRouter(routes, service)
const server = createServer(async (request, response) => {
  const url = new URL(request.url!, 'http://localhost')
  send(response, await answer(request, url, url.pathname), request)
})
let address: string

beforeAll(async () => {
  // Port 0 lets the system pick a free port, so the address can be built only once the server
  // listens.
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done))
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => void server.close())

it('hands an uploaded file and its fields to the handler', async () => {
  const body = new FormData()
  body.append('note', '三年级')
  body.append('file', new File(['王小明 1'], '名单.txt'))
  // No content-type is set here: fetch adds the multipart one with its boundary, which `form()`
  // needs to split the body. The segment %E4%B8%80 reaches the handler decoded, as 一.
  const reply = await fetch(`${address}/classes/%E4%B8%80/import?mode=add`, {
    method: 'POST',
    body,
  })
  expect(await reply.json()).toMatchObject({
    data: ['一', 'add', '三年级', '名单.txt', '王小明 1'],
  })
})

it('sends a download as a file with its name', async () => {
  const reply = await fetch(`${address}/export`)
  // The header carries the name percent-encoded, so it is compared in that form. The body is the
  // two bare bytes, because a handler's Reply skips the envelope.
  expect(reply.headers.get('content-disposition')).toContain(encodeURIComponent('报告.pdf'))
  expect(new Uint8Array(await reply.arrayBuffer())).toEqual(new Uint8Array([1, 2]))
})
