/*
 * Runs the HTTP client against a real local server, so that statuses, headers and broken
 * connections pass through an actual request. The path of a request tells the server what to
 * answer, and `received` holds the last request it has read, for the tests to inspect. Since the
 * upload interceptor and the listeners belong to the module and outlast a test, the interceptor is
 * reset before each test and the listener is removed by the test that adds it.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import {
  download,
  installUploadInterceptor,
  onRequestDone,
  request,
  RequestError,
  upload,
  type RequestDone,
} from './http'

let server: Server
let url: string
let received: { method?: string; type?: string; body: string }

beforeAll(async () => {
  server = createServer((req, res) => {
    res.setHeader('Access-Control-Allow-Origin', '*')
    res.setHeader('Access-Control-Allow-Headers', '*')
    res.setHeader('Access-Control-Allow-Methods', '*')
    // The browser's preflight ends here, so it never overwrites `received`.
    if (req.method === 'OPTIONS') return res.end()
    const chunks: Buffer[] = []
    req.on('data', (chunk) => chunks.push(chunk))
    req.on('end', () => {
      received = {
        method: req.method,
        type: req.headers['content-type'],
        body: Buffer.concat(chunks).toString(),
      }
      // Three paths misbehave: no reply at all, a reply after 350 ms, and a connection that is
      // cut.
      if (req.url === '/silent') return
      if (req.url === '/late') return setTimeout(() => res.end(), 350)
      if (req.url === '/cut') return res.destroy()
      // Any other path holds the status and the body: `/500/sorry` replies 500 with `sorry`.
      const [, status, body] = req.url!.split('/')
      res.writeHead(Number(status)).end(decodeURIComponent(body))
    })
  })
  // Port 0 lets the system pick a free port, which is read back for the URL.
  await new Promise<void>((done) => server.listen(0, done))
  url = `http://localhost:${(server.address() as AddressInfo).port}`
})
afterAll(() => {
  // Connections that are still open, such as that of `/silent`, would keep the server from
  // closing.
  server.closeAllConnections()
  server.close()
})
beforeEach(() => installUploadInterceptor((send) => send))

it('takes any status as a reply and reads its body', async () => {
  const get = async (path: string) => {
    const { status, body } = await request({ method: 'GET', url: `${url}/${path}` })
    return [status, body]
  }
  expect(await get('200/{"code":200}')).toEqual([200, { code: 200 }])
  expect(await get('500/sorry')).toEqual([500, 'sorry'])
  expect(await get('404/')).toEqual([404, undefined])
})

it('sends JSON, and bytes with their own type', async () => {
  await request({ method: 'POST', url: `${url}/200/1`, json: { ids: [1] } })
  expect(received).toEqual({ method: 'POST', type: 'application/json', body: '{"ids":[1]}' })
  await request({
    method: 'PUT',
    url: `${url}/200/1`,
    bytes: new Blob(['x'], { type: 'image/png' }),
  })
  expect(received).toEqual({ method: 'PUT', type: 'image/png', body: 'x' })
})

it('rejects without a reply, and leaks nothing of the request', async () => {
  const done: RequestDone[] = []
  const stop = onRequestDone((event) => done.push(event))
  const headers = { token: 'secret' }
  const failure = async (path: string, options = {}) => {
    const call = request({ method: 'GET', url: url + path, headers, ...options })
    const error = await call.catch((reason) => reason)
    expect(error).toBeInstanceOf(RequestError)
    // `stack` is not enumerable, so the spread alone would leave it out of the text that is
    // searched.
    expect(JSON.stringify({ ...error, stack: error.stack })).not.toContain('secret')
    return error.errMsg
  }
  expect(await failure('/silent', { timeout: 100 })).toBe('request:fail timeout')
  expect(await failure('/cut')).toBe('request:fail network error')
  stop()
  expect(done.map(({ method, status }) => [method, status])).toEqual([
    ['GET', 0],
    ['GET', 0],
  ])
})

it('does not count the time in which the app was suspended', async () => {
  const now = Date.now
  const call = request({ method: 'GET', url: `${url}/late`, timeout: 300 })
  // The clock jumps ten minutes after the call has noted when its timeout is due. At 300 ms the
  // timer finds itself far too late and starts again, which leaves time for the reply at 350 ms.
  // Faked before the call, the clock would shift the due time as well.
  vi.spyOn(Date, 'now').mockImplementation(() => now() + 600_000)
  expect((await call).status).toBe(200)
})

it('uploads the fields in order before the file, through the one interceptor', async () => {
  const wrapped = vi.fn()
  installUploadInterceptor((send) => (options) => {
    wrapped(options.url)
    return send(options)
  })
  const reply = await upload({
    url: `${url}/204/`,
    file: new File(['page'], 'tmp'),
    fileName: 'a.jpg',
    fields: [
      ['key', 'k'],
      ['policy', 'p'],
    ],
  })
  expect(reply.status).toBe(204)
  expect(wrapped).toHaveBeenCalledOnce()
  // `[^]` also matches line breaks, so the pattern checks the order of the parts across the whole
  // multipart body. The file carries the given name, not its own name `tmp`.
  expect(received.body).toMatch(/name="key"[^]*name="policy"[^]*name="file"; filename="a.jpg"/)
})

it('downloads bytes', async () => {
  const reply = await download({ url: `${url}/200/report`, method: 'POST', json: {} })
  expect(await reply.body.text()).toBe('report')
  expect(received.method).toBe('POST')
})
