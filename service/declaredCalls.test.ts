// @vitest-environment node
import { readdirSync, readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { answerCardRoutesOf, findAreas, routesOf } from './discovery'

const api = new URL('../src/api/', import.meta.url)

/** The keys of `Calls`, read from the sources because types don't exist at run time. */
const declared = readdirSync(api, { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.ts') && !file.includes('.test'))
  .map((file) => readFileSync(new URL(file, api), 'utf8'))
  .flatMap((source) => [...source.matchAll(/^ +'((?:GET|POST|PUT|DELETE) \/.*?)':/gm)])
  .map(([, name]) => name)

it('has a route for every call that src/api declares', async () => {
  const areas = await findAreas()
  const routes = [...routesOf(areas), ...answerCardRoutesOf(areas)]
  const served = routes.map(({ method, path }) => `${method} ${path}`)
  // Guards the pattern that reads the sources: if it matched nothing, `declared` would be empty
  // and the next check would pass without testing anything.
  expect(declared).toContain('GET /user/record/info/today/submit')
  // Comparing a list with an empty one makes a failure show the names of the calls without a
  // route.
  expect(declared.filter((name) => !served.includes(name))).toEqual([])
})

it('finds no call declared twice', () => {
  // `indexOf` finds the first occurrence, so a name is listed here from its second one on: of a,
  // b, a the last stays.
  expect(declared.filter((name, index) => declared.indexOf(name) !== index)).toEqual([])
})
