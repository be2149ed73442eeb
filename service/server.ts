import { once } from 'node:events'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setTimeout as delay } from 'node:timers/promises'
import { createClock } from './core/clock'
import { readContent } from './core/content'
import { openApp } from './core/http/app'
import { createFaults, replyOfFault, type Faults } from './core/http/faults'
import { Reply, textReply } from './core/http/reply'
import { send, sendHalf } from './core/http/send'
import { receiveReport } from './core/monitoring'
import { createPushSocket, type PushMessage } from './core/push'
import type { Context, Service } from './core/service'
import { createState } from './core/state'
import { answerStorage } from './core/storage/host'
import { findAreas, installAreas } from './discovery'
import type { Area } from './school/area'

export interface LocalServer extends Context {
  url: string
  faults: Faults
  push(cid: string, message: PushMessage): void
  close(): Promise<void>
}

export interface ServerOptions {
  /** 0 takes any free port. */
  port?: number
  /** The set of sample data: 'default', 'empty', or a name that an area's `samples` has. */
  seed?: string
  /** Added to the areas of service/areas/, for tests. */
  extraAreas?: Area[]
  clockSpeed?: number
  /** The app from its sources, the built one from dist/, or the service alone. */
  app?: 'development' | 'built' | 'none'
  printCodes?: boolean
}

export async function startServer(options: ServerOptions = {}): Promise<LocalServer> {
  const areas = [...(await findAreas()), ...(options.extraAreas ?? [])]
  const clock = createClock(options.clockSpeed)
  const state = createState()
  const faults = createFaults()

  const server = createServer((request, response) => {
    answer(request, response).catch((error) => {
      const isBadAddress = error instanceof URIError
      if (!isBadAddress) console.error(`${request.url} failed:`, error)
      if (response.headersSent) return response.destroy()
      send(response, textReply('Failed', isBadAddress ? 400 : 500), request)
    })
  })
  const { push, close: closePush } = createPushSocket(server)
  const service: Service = {
    state,
    clock,
    push,
    announceCode: (phone, code) => {
      if (options.printCodes) console.log(`SMS code for ${phone}: ${code}`)
    },
  }
  const { callApi, readWebPage } = installAreas(service, areas, options.seed ?? 'default')

  server.listen(options.port ?? 0, '127.0.0.1')
  await once(server, 'listening')
  const url = `http://localhost:${(server.address() as AddressInfo).port}`
  const opening = openApp(options.app ?? 'none', server)

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const address = new URL(request.url ?? '/', url)
    const fault = faults.take(address.pathname)
    if (fault?.delay) await delay(fault.delay)
    await fault?.until
    const reply = replyOfFault(fault) ?? (await answerService(request, address))
    if (fault?.kind === 'cut') return reply ? sendHalf(response, reply) : response.destroy()
    if (reply) return send(response, reply, request)
    const app = await opening
    app.answer(request, response)
  }

  async function answerService(request: IncomingMessage, address: URL): Promise<Reply | undefined> {
    const [, family, path = '/'] =
      /^\/(xcx\/api|storage|h5|website|cdn|monitoring)(\/.*)?$/.exec(address.pathname) ?? []
    switch (family) {
      case 'xcx/api':
        return callApi(request, address, path)
      case 'storage':
        return answerStorage({ state, clock }, request, address)
      case 'h5':
      case 'website':
        return readWebPage(path)
      case 'cdn':
        return readContent(path, request)
      case 'monitoring':
        return receiveReport(state, request)
    }
  }

  async function close() {
    clock.stop()
    closePush()
    const app = await opening
    await app.close()
    server.closeAllConnections()
    await new Promise((done) => server.close(done))
  }

  await opening.catch((error) => {
    server.close()
    throw error
  })
  return { url, state, clock, faults, push, close }
}
