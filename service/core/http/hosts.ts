import { once } from 'node:events'
import { createServer, type RequestListener, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'

/** The real services, each with the paths that it answers here. Any other path is the app's. */
const services = {
  api: /^\/(xcx\/api|monitoring|push)(\/|$)/,
  answerCards: /^\/answer-sheet(-exam|-scan)?\/api(\/|$)/,
  storage: /^\/storage(\/|$)/,
  content: /^\/cdn(\/|$)/,
  webPages: /^\/(h5|website)(\/|$)/,
}
const names = Object.keys(services) as Array<keyof typeof services>

export type HostName = keyof typeof services | 'app'

const nameOf = (path: string): HostName => names.find((name) => services[name].test(path)) ?? 'app'
const originOf = (server: Server) => `http://localhost:${(server.address() as AddressInfo).port}`

/**
 * One server for everything; with `separate` a server for each service, and so an origin of its own,
 * as the real ones have.
 */
export function createHosts(answer: RequestListener, separate = false) {
  const app = createServer(answer)
  const servers = { app } as Record<HostName, Server>
  for (const name of names) servers[name] = separate ? createServer(answer) : app
  const all = new Set(Object.values(servers))

  return {
    servers,
    urlOf: (path: string) => originOf(servers[nameOf(path)]) + path,
    /** Who answers a request to this address; undefined when its host doesn't have that path. */
    hostOf({ origin, pathname }: URL): HostName | undefined {
      const name = nameOf(pathname)
      if (origin === originOf(servers[name])) return name
      // The web pages call the API at their own address.
      if (name === 'api' && origin === originOf(servers.webPages)) return name
      return origin === originOf(app) ? 'app' : undefined
    },
    /** The port is the app's; the others take any free one. */
    async listen(port: number) {
      for (const server of all) {
        server.listen(server === app ? port : 0, '127.0.0.1')
        await once(server, 'listening')
      }
    },
    async close() {
      for (const server of all) {
        server.closeAllConnections()
        await new Promise((done) => server.close(done))
      }
    },
  }
}
