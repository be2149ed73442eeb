import { once } from 'node:events'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setTimeout as delay } from 'node:timers/promises'
import { routes } from './api/routes'
import { createClock, type Clock } from './core/clock'
import { readContent } from './core/content'
import { openApp } from './core/http/app'
import { createFaults, replyOfFault, type Faults } from './core/http/faults'
import { textReply, type Reply } from './core/http/reply'
import { createRouter } from './core/http/router'
import { send, sendHalf } from './core/http/send'
import { readMakerPage } from './website/index'
import { takeReport } from './core/monitoring'
import { createPushSocket, type PushMessage } from './core/push'
import { createState, type State } from './state'
import { answerStorage } from './core/storage/host'

/** What every handler may use. */
export interface Service {
  state: State
  clock: Clock
  push(cid: string, message: PushMessage): void
  /** Shows an SMS code to whoever develops. */
  announceCode(phone: string, code: string): void
}

export interface LocalServer {
  url: string
  state: State
  clock: Clock
  faults: Faults
  push(cid: string, message: PushMessage): void
  close(): Promise<void>
}

export interface ServerOptions {
  /** 0 takes any free port. */
  port?: number
  seed?: string
  clockSpeed?: number
  /** The app from its sources, the built one from dist/, or the service alone. */
  app?: 'development' | 'built' | 'none'
  printCodes?: boolean
}

export async function startServer(options: ServerOptions = {}): Promise<LocalServer> {
  const clock = createClock(options.clockSpeed)
  const state = createState(options.seed ?? 'default', clock)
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
  const callApi = createRouter(routes, {
    state,
    clock,
    push,
    announceCode: (phone, code) => {
      if (options.printCodes) console.log(`SMS code for ${phone}: ${code}`)
    },
  })

  server.listen(options.port ?? 0, '127.0.0.1')
  await once(server, 'listening')
  const url = `http://localhost:${(server.address() as AddressInfo).port}`
  const opening = openApp(options.app ?? 'none', server)

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const address = new URL(request.url ?? '/', url)
    const fault = faults.take(address.pathname)
    if (fault?.delay) await delay(fault.delay)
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
        return readMakerPage(path)
      case 'cdn':
        return readContent(path, request)
      case 'monitoring':
        return takeReport(state, request)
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
