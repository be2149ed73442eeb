// @vitest-environment node
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { describe, expect, it, onTestFinished } from 'vitest'
import { checkins } from './areas/checkin/homework'
import type { Route } from './core/http/router'
import { defineSample, type Sample } from './core/samples'
import { defineValue } from './core/state'
import { findAreas } from './discovery'
import type { Area } from './school/area'
import { teachers } from './school/teachers'
import { startServer, type ServerOptions } from './server'
import { callAsTeacher, callService } from './testing'

/**
 * Closes the server when the running test ends, even if it fails, so that no test leaves one
 * behind.
 */
async function start(options: ServerOptions) {
  const server = await startServer(options)
  onTestFinished(() => server.close())
  return server
}

/**
 * Replies with its own pattern, which shows a test which of several matching routes was chosen.
 */
const get = (path: string): Route => ({ method: 'GET', path, handle: () => path })

it('loads every folder as an area, and names one that exports none', async () => {
  const root = await mkdtemp(join(tmpdir(), 'areas-'))
  onTestFinished(() => rm(root, { recursive: true }))
  const addArea = async (name: string, source: string) => {
    await mkdir(join(root, name))
    await writeFile(join(root, name, 'index.ts'), source)
  }
  // The slash at the end matters: without it, resolving `trips/index.ts` against the address would
  // replace the last folder instead of going into it.
  const find = () => findAreas(pathToFileURL(`${root}/`))

  await addArea('trips', 'export default { samples: { trips: [] } }')
  await addArea('library', 'export default { routes: [] }')
  // A file next to the folders must be skipped and not imported as an area.
  await writeFile(join(root, '.DS_Store'), '')
  // The library comes first although it was added second, as areas are sorted by name.
  expect(await find()).toEqual([{ routes: [] }, { samples: { trips: [] } }])

  // Exports something, but not as the default, which is what an area is taken from.
  await addArea('unfinished', 'export const routes = []')
  await expect(find()).rejects.toThrow('areas/unfinished/index.ts')
})

// Each area repeats something that the service's own areas already claim. Another name for a
// parameter doesn't make another path, and a `DELETE` route can clash with one that is derived
// from a kind of homework.
it.each<[string, Area]>([
  ['a path', { routes: [get('/user/config/crop')] }],
  ['a path with another parameter name', { routes: [get('/user/question/info/get/:key')] }],
  [
    'the deletion path of a kind',
    { routes: [{ ...get('/user/checkin/task/:id'), method: 'DELETE' }] },
  ],
  ['the name of a kind', { homeworkKinds: [{ ...checkins }] }],
  ['a web page', { webPages: [{ path: '/', title: '', file: new URL(import.meta.url) }] }],
])('refuses to start when two areas have %s', async (_, area) => {
  await expect(start({ seed: 'empty', extraAreas: [area] })).rejects.toThrow('twice')
})

it.each([
  ['first', ['/trips/open/days', '/trips/open/:day', '/trips/:id/days', '/trips/:id/:day']],
  ['last', ['/trips/:id/:day', '/trips/:id/days', '/trips/open/:day', '/trips/open/days']],
])('prefers a literal path that is found %s', async (_, paths) => {
  // Each route gets an area of its own, so the order of `paths` is the order in which the routes
  // are found.
  const extraAreas = paths.map((path) => ({ routes: [get(path)] }))
  const call = callService(await start({ seed: 'empty', extraAreas }))
  // The first request fits all four patterns, the second and third two each, and the last one only
  // the pattern with two parameters. The replies must be the same in both orders.
  const requests = ['/trips/open/days', '/trips/open/3', '/trips/7/days', '/trips/7/3']
  const replies = await Promise.all(requests.map((path) => call('GET', path)))
  expect(replies.map(({ data }) => data)).toEqual([
    '/trips/open/days',
    '/trips/open/:day',
    '/trips/:id/days',
    '/trips/:id/:day',
  ])
})

describe('seeds', () => {
  // Kept per state, so each started server has its own list of loaded samples.
  const loaded = defineValue((): string[] => [])
  const sample = (name: string, needs?: Sample) =>
    defineSample((context) => {
      // Runs the needed sample before this one is recorded, so the list shows the order in which
      // they were completed.
      needs?.(context)
      loaded(context.state).push(name)
    })
  const destination = sample('destination')
  // `default` names the trip before the destination that it needs. The destination must still come
  // first, and its own entry in the list must not load it again. The larger seeds also include the
  // samples of the smaller ones.
  const samples = {
    empty: [sample('map')],
    default: [sample('trip', destination), destination],
    manyTrips: [sample('more trips', destination)],
  }

  it.each([
    ['empty', ['map']],
    ['default', ['map', 'destination', 'trip']],
    ['manyTrips', ['map', 'destination', 'trip', 'more trips']],
  ])('"%s" loads each sample once, after those it needs', async (seed, names) => {
    const { state } = await start({ seed, extraAreas: [{ samples }] })
    expect(loaded(state)).toEqual(names)
    // The service's own areas take part too: their samples supply teachers unless the seed is
    // empty.
    expect(teachers(state).size > 0).toBe(seed !== 'empty')
  })

  it('"thousandWorks" has a thousand entries in the task list', async () => {
    const call = await callAsTeacher(await start({ seed: 'thousandWorks' }))
    // With one entry on a page, the number of pages is the number of entries.
    const search = { pageSize: 1, includeCheckinScan: true }
    const { data } = await call('POST', '/user/homework/task/homePage', search)
    expect(data.pages).toBeGreaterThan(1000)
  })
})
