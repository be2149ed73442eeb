// @vitest-environment node
import { once } from 'node:events'
import { readdir, readFile } from 'node:fs/promises'
import { join, relative } from 'node:path'
import { fileURLToPath } from 'node:url'
import { afterAll, afterEach, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest'
import { WebSocket } from 'ws'
import { smsCodes } from './areas/account/smsCodes'
import { monitoringReports } from './core/monitoring'
import { startServer, type LocalServer } from './server'
import { callService, type CallService } from './testing'

let server: LocalServer
let call: CallService
/**
 * For replies whose HTTP status, headers or text matter; call gives the parsed body with its code.
 */
const get = (path: string, headers = {}) => fetch(server.url + path, { headers })

beforeAll(async () => {
  server = await startServer()
  call = callService(server)
})
// The tests share one server, and a fault without times would reach into the next test.
afterEach(() => server.faults.clear())
afterAll(() => server.close())

it('answers unknown calls and unreadable bodies with a failure', async () => {
  expect((await call('GET', '/user/nothing')).code).toBe(404)
  expect((await call('POST', '/user/auth/login/sms', { body: 'text' })).code).toBe(400)
  // Every plain object inherits a constructor, so a lookup by key must not take inherited names
  // for entries.
  expect((await call('GET', '/user/common/dict/getEnumMapByKey/constructor')).code).toBe(1002)
  const body = { phone: 'x'.repeat(5_000_000) }
  expect((await call('POST', '/user/auth/login/sms', { body })).code).toBe(413)
})

describe('faults', () => {
  const path = '/user/auth/info/version'

  it('refuse, answer with a web page, and end after their number of times', async () => {
    server.faults.add({ path, kind: 'refuse', code: 2001, times: 1 })
    expect((await call('GET', path)).code).toBe(2001)
    expect((await call('GET', path)).code).toBe(200)
    // Without times the fault stays until it is cleared. The path may also be a pattern.
    server.faults.add({ path: /version$/, kind: 'notJson' })
    // call parses the reply as JSON, so a web page shows up as a SyntaxError.
    await expect(call('GET', path)).rejects.toThrow(SyntaxError)
  })

  it('delay the answer', async () => {
    server.faults.add({ path, kind: 'slow', delay: 120 })
    const start = performance.now()
    expect((await call('GET', path)).code).toBe(200)
    // Somewhat less than the delay of 120, so that an imprecise timer doesn't fail the test.
    expect(performance.now() - start).toBeGreaterThan(100)
  })

  it('drop the reply of a call that was carried out', async () => {
    // Only the end of the path that is called below; a string need not be the whole path.
    server.faults.add({ path: '/login/sms', kind: 'cut' })
    const body = { phone: '13700000009' }
    await expect(call('POST', '/user/auth/login/sms', { body })).rejects.toThrow()
    // The code exists although the caller saw an error: a lost reply doesn't mean that nothing
    // happened.
    expect(smsCodes(server.state).has(body.phone)).toBe(true)
  })
})

describe('content', () => {
  it('has the files that the app names, under exactly those names', async () => {
    const folder = new URL('./content/', import.meta.url)
    // Turns the files on disk into the names the app uses: slashes run forward on every system,
    // and a picture kept as 0.png.svg counts as 0.png. The folders inReplies and html are left out
    // of the comparison.
    const held = (await readdir(folder, { recursive: true, withFileTypes: true }))
      .filter((entry) => entry.isFile())
      .map((entry) => relative(fileURLToPath(folder), join(entry.parentPath, entry.name)))
      .map((file) => file.replaceAll('\\', '/').replace(/(?<=\.(png|jpg))\.svg$/, ''))
      .filter((file) => !/^(inReplies|html)\//.test(file))
    // Read from the source, because types don't exist at run time.
    const list = await readFile(new URL('../src/config/contentFiles.ts', import.meta.url), 'utf8')
    // Finds the members of a union type by their form, | 'name', so the source has to keep one to
    // a line.
    const named = Array.from(list.matchAll(/\| '(.+)'/g), ([, file]) => file)
    // Shows that the pattern still finds names before the lists are compared.
    expect(named).toContain('xcx/zw/image/score/0.png')
    // Fails in both directions: for a file that is named but not held, and for one that is held
    // but not named.
    expect(held.sort()).toEqual(named.sort())

    const statusOf = async (file: string) => (await get(`/cdn/${file}`)).status
    expect(await Promise.all(named.map(statusOf))).toEqual(named.map(() => 200))
    // The ending must be the one the app uses, even where the file on disk ends in .svg.
    const wrongExtensions = ['xcx/zw/image/score/0.svg', 'xcx/homework/svg/QQ-icon.png']
    expect(await Promise.all(wrongExtensions.map(statusOf))).toEqual([404, 404])
  })

  it('sends a part of a file', async () => {
    // Both ends of a range count, so bytes 1 to 3 of “<svg” are “svg”. The picture is SVG in spite
    // of its name.
    const part = await get('/cdn/xcx/zw/image/score/0.png', { range: 'bytes=1-3' })
    expect([part.status, await part.text()]).toEqual([206, 'svg'])
  })

  it('stays within its folder', async () => {
    // The slash is encoded because fetch would resolve a plain “../” itself, and the server would
    // never see it.
    expect((await get('/cdn/..%2Fserver.ts')).status).toBe(404)
    // A broken percent sequence can't be decoded and has to give an answer, not an exception.
    expect((await get('/cdn/%E4%')).status).toBe(400)
  })
})

it('keeps what the app reports to monitoring', async () => {
  const report = { environment: 'prod', user: {}, events: [{ type: 'exception', name: 'Error' }] }
  const send = (body: string) => fetch(`${server.url}/monitoring`, { method: 'POST', body })
  expect((await send(JSON.stringify(report))).status).toBe(204)
  expect((await send('{}')).status).toBe(400)
  // Exactly one report: the refused one before it has left nothing behind.
  expect(monitoringReports(server.state)).toEqual([report])
})

it('pushes a message to the installation that it is for', async () => {
  const connect = async (cid: string) => {
    // Replacing “http” also turns https into wss.
    const phone = new WebSocket(`${server.url.replace('http', 'ws')}/push?cid=${cid}`)
    const received: unknown[] = []
    phone.on('message', (data) => received.push(JSON.parse(String(data))))
    await once(phone, 'open')
    // The same array goes on filling after the return, so the test can watch it.
    return received
  }
  const [mine, other] = [await connect('mine'), await connect('other')]
  const message = { content: '批改完成', payload: '/pages/zw/index?id=1' }
  server.push('mine', message)
  server.push('other', { content: '另一部手机' })
  // The message to the other phone was sent last. Once it is there, mine is checked for its own
  // message and no second one.
  await vi.waitFor(() => expect(other).toHaveLength(1))
  expect(mine).toEqual([message])
})

it('gives each service an address of its own, which only the app may read', async () => {
  // The shared server runs without this option, so the test starts its own, and closes it even if
  // an expectation fails.
  const separate = await startServer({ separateHosts: true })
  onTestFinished(() => separate.close())
  const { url: app, urlOf } = separate
  const addresses = ['/xcx/api/user/auth/info/version', '/storage/a.jpg', '/cdn/a', '/h5/a'].map(
    urlOf,
  )
  // The app and four services make five different origins.
  expect(new Set([app, ...addresses.map((address) => new URL(address).origin)]).size).toBe(5)

  const readers = async (address: string, method = 'GET') => {
    // Node's fetch sends whatever origin it is given and doesn't block the reply, so the header
    // can be read for a foreign page too.
    const origins = [app, 'https://elsewhere.example']
    const replies = origins.map((origin) => fetch(address, { method, headers: { origin } }))
    return (await Promise.all(replies)).map(({ headers }) =>
      headers.get('access-control-allow-origin'),
    )
  }
  const [api, storage, ...shown] = addresses
  for (const address of [api, storage]) {
    expect(await readers(address)).toEqual([app, null])
    // Browsers ask with OPTIONS before some calls, and that answer needs the same header.
    expect(await readers(address, 'OPTIONS')).toEqual([app, null])
  }
  // Content and web pages name no origin at all, not even the app.
  for (const address of shown) expect(await readers(address)).toEqual([null, null])
  // Each has only its own paths, but web pages also find the API at theirs.
  expect((await fetch(api.replace(new URL(api).origin, app))).status).toBe(404)
  expect((await fetch(api.replace(new URL(api).origin, new URL(storage).origin))).status).toBe(404)
  // The path of the API at the origin of the web pages, which is answered there as well.
  const ofWebPages = api.replace(new URL(api).origin, new URL(urlOf('/h5/a')).origin)
  expect((await fetch(ofWebPages)).status).toBe(200)
})

it('shows the agreements', async () => {
  const page = await get('/h5/pages/privacy/index')
  expect(await page.text()).toContain('<h1>隐私保护政策</h1>')
  expect((await get('/h5/pages/nothing')).status).toBe(404)
})

it('names the seeds when asked for an unknown one', async () => {
  // toThrow looks for a part of the message, so seeds may be added after these two, but not
  // between them.
  await expect(startServer({ seed: 'typo' })).rejects.toThrow('default, empty')
})
