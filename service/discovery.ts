/*
 * Finds the areas of the service and joins what they supply into the functions that answer
 * requests. `findAreas` imports them from their folders, and `installAreas` registers their task
 * types, builds the routers and web pages, and finally loads the sample data of the chosen seed.
 * What an area leaves out counts as empty.
 */
import { readdir } from 'node:fs/promises'
import { createRouter } from './core/http/router'
import { createSocketRouter } from './core/http/socketRouter'
import { loadSeed } from './core/samples'
import type { Service } from './core/service'
import { createWebPages } from './core/webPages'
import type { Area } from './school/area'
import { deletionRoutes } from './school/homework/kinds'
import { registerTaskTypes } from './school/taskTypes'

/** Loads the `index.ts` of every folder in areas/, in alphabetical order. */
export async function findAreas(folder = new URL('./areas/', import.meta.url)): Promise<Area[]> {
  const entries = await readdir(folder, { withFileTypes: true })
  const names = entries.filter((entry) => entry.isDirectory()).map(({ name }) => name)
  // The imports overlap, but `Promise.all` keeps the order of the names, so the areas come out the
  // same however long each takes to load.
  return Promise.all(
    names.sort().map(async (name) => {
      const file = new URL(`${name}/index.ts`, folder)
      const { default: area } = await import(/* @vite-ignore */ file.href)
      // Stops the start with the name of the file, since an area without a default export would
      // otherwise fail later as an undefined value.
      if (!area) throw new Error(`areas/${name}/index.ts needs "export default defineArea({ … })"`)
      return area as Area
    }),
  )
}

/**
 * Kinds of homework bring routes for their deletion without listing them, so whoever needs the
 * full set of routes has to ask here and not read `area.routes`.
 */
export const routesOf = (areas: Area[]) => [
  ...areas.flatMap((area) => area.routes ?? []),
  ...deletionRoutes(areas.flatMap((area) => area.homeworkKinds ?? [])),
]

export const answerCardRoutesOf = (areas: Area[]) =>
  areas.flatMap((area) => area.answerCardRoutes ?? [])

/** Joins what the areas supply and loads the seed. Throws if two areas claim the same path or name. */
export function installAreas(service: Service, areas: Area[], seed: string) {
  const homeworkKinds = areas.flatMap((area) => area.homeworkKinds ?? [])
  const batchKinds = areas.flatMap((area) => area.batchKinds ?? [])

  registerTaskTypes(service.state, [...homeworkKinds, ...batchKinds])
  const callApi = createRouter(routesOf(areas), service)
  const callAnswerCards = createRouter(answerCardRoutesOf(areas), service)
  const findSocket = createSocketRouter(
    areas.flatMap((area) => area.sockets ?? []),
    service,
  )
  const readWebPage = createWebPages(
    areas.flatMap((area) => area.webPages ?? []),
    service,
  )
  // One entry per area, so several areas can add samples to a seed of the same name.
  const seeds = areas.map((area) => area.samples ?? {})
  // Without `push`: the jobs of the sample data send no messages.
  loadSeed({ state: service.state, clock: service.clock }, seed, seeds)
  return { callApi, callAnswerCards, findSocket, readWebPage }
}
