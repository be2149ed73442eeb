// @vitest-environment node
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import type { IncomingMessage } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { gunzipSync } from 'node:zlib'
import { afterAll, beforeAll, expect, it } from 'vitest'
import { protection, readBuiltApp } from './builtApp'

let folder: string
let read: Awaited<ReturnType<typeof readBuiltApp>>
/**
 * The function that readBuiltApp returns looks only at `url` and `headers`, so a bare object can
 * stand in for a whole request.
 */
const get = (url: string, headers = {}) => read({ url, headers } as IncomingMessage)

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'built-app-'))
  await mkdir(join(folder, 'assets'))
  await writeFile(join(folder, 'index.html'), '<title>Gradwyn</title>')
  await writeFile(join(folder, 'assets/index-4f2a.js'), 'start()')
  // The files must exist by now, since this call reads the whole folder into memory once.
  read = await readBuiltApp(folder)
})
afterAll(() => rm(folder, { recursive: true }))

it('serves index.html for every page address, and has it revalidated each time', () => {
  // Only the pathname is tested for an extension, so the dot in `id=1.2` doesn't count and the
  // address falls back to index.html. The missing .png below has an extension and gets undefined.
  const page = get('/pages/zw/index?id=1.2')
  expect(String(page?.body)).toContain('Gradwyn')
  expect(page?.headers).toMatchObject({ 'cache-control': 'no-cache', ...protection })
  expect(get('/', { 'if-none-match': page?.headers.etag })?.status).toBe(304)
  expect(get('/static/missing.png')).toBeUndefined()
})

it('serves hashed assets compressed and immutable', () => {
  // Brotli would win if the client accepted it, so `br` is left out to get a gzip body.
  const script = get('/assets/index-4f2a.js', { 'accept-encoding': 'gzip, deflate' })
  expect(String(gunzipSync(script!.body))).toBe('start()')
  expect(script?.headers['cache-control']).toContain('immutable')
})

it('says what to do when nothing was built', async () => {
  await expect(readBuiltApp(join(folder, 'missing'))).rejects.toThrow('npm run build')
})
