/*
 * Runs the whole local service in one process and returns a handle to it. A request is matched to
 * a host, then passes the CORS preflight, the planned faults and a lookup by host and path;
 * whatever the lookup leaves unanswered goes to the app. WebSocket upgrades on the API server take
 * their own way, past the same faults. State, clock and faults are shared by all requests of one
 * server, and each start creates new ones.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { setTimeout as delay } from 'node:timers/promises'
import { closeBrowser } from './core/browser'
import { createClock } from './core/clock'
import { readContent } from './core/content'
import { openApp } from './core/http/app'
import { preflightReply, withCors } from './core/http/cors'
import { createFaults, replyOfFault, type Faults } from './core/http/faults'
import { createHosts, type HostName } from './core/http/hosts'
import { Reply, textReply } from './core/http/reply'
import { send, sendHalf } from './core/http/send'
import { receiveReport } from './core/monitoring'
import { createPushSocket, type PushMessage } from './core/push'
import type { Context, Service } from './core/service'
import { acceptSockets } from './core/sockets'
import { createState } from './core/state'
import { answerStorage } from './core/storage/host'
import { findAreas, installAreas } from './discovery'
import type { Area } from './school/area'

export interface LocalServer extends Context, Pick<Service, 'urlOf'> {
  /** The app's address. */
  url: string
  faults: Faults
  push(cid: string, message: PushMessage): void
  close(): Promise<void>
}

export interface ServerOptions {
  /** 0 takes any free port. */
  port?: number
  /**
   * The API, the storage, the content host and the web pages each get an origin of their own, as
   * the real ones have. The app is then built for their addresses.
   */
  separateHosts?: boolean
  /** The set of sample data: 'default', 'empty', or a name that an area's `samples` has. */
  seed?: string
  /** Added to the areas of service/areas/, for tests. */
  extraAreas?: Area[]
  clockSpeed?: number
  /** The app from its sources, the built one from dist/, or the service alone. */
  app?: 'development' | 'built' | 'none'
  /**
   * Without it, announced SMS codes are not printed.
   */
  printCodes?: boolean
}

/**
 * Resolves once the app is open too, so a caller never gets a half-started server. The hosts
 * listen before that, and service calls can already be answered while the app is still opening.
 */
export async function startServer(options: ServerOptions = {}): Promise<LocalServer> {
  const areas = [...(await findAreas()), ...(options.extraAreas ?? [])]
  const clock = createClock(options.clockSpeed)
  const state = createState()
  const faults = createFaults()

  const hosts = createHosts((request, response) => {
    answer(request, response).catch((error) => {
      // A malformed escape in a path, such as %E0%A4%A, makes decoding throw a URIError. That is
      // the caller's mistake, so it gets 400 and no log entry; other errors are logged and get
      // 500.
      const isBadAddress = error instanceof URIError
      if (!isBadAddress) console.error(`${request.url} failed:`, error)
      // Once the headers are out the status can't change, so breaking the connection is the only
      // way left to show the failure.
      if (response.headersSent) return response.destroy()
      send(response, textReply('Failed', isBadAddress ? 400 : 500), request)
    })
  }, options.separateHosts)
  const { servers, urlOf } = hosts
  const { push, close: closePush } = createPushSocket(servers.api)
  const service: Service = {
    state,
    clock,
    push,
    urlOf,
    announceCode: (phone, code) => {
      if (options.printCodes) console.log(`SMS code for ${phone}: ${code}`)
    },
  }
  const { callApi, callAnswerCards, findSocket, readWebPage } = installAreas(
    service,
    areas,
    options.seed ?? 'default',
  )
  const { close: closeSockets } = acceptSockets(servers.api, ({ pathname }) => {
    // '/xcx/api/chat/7' gives '/chat/7'; '/xcx/api' alone does not match. Faults are looked up by
    // the full pathname, but sockets by the shortened one.
    const [, path] = /^\/xcx\/api(\/.*)/.exec(pathname) ?? []
    if (!path) return undefined
    return faults.take(pathname)?.kind === 'refuse' ? 'refuse' : findSocket(path)
  })

  await hosts.listen(options.port ?? 0)
  // Read only after listening: with port 0 the system picks the port at that moment.
  const url = urlOf('')
  const opening = openApp(
    options.app ?? 'none',
    servers.app,
    options.separateHosts ? settingsFor(urlOf) : undefined,
  )

  async function answer(request: IncomingMessage, response: ServerResponse) {
    // The local port, not the Host header, tells which server was reached, so separate hosts can
    // be told apart even for equal paths.
    const address = new URL(request.url ?? '/', `http://localhost:${request.socket.localPort}`)
    const host = hosts.hostOf(address)
    if (!host) return send(response, textReply('Not found', 404), request)
    const preflight = preflightReply(request, host)
    // Preflights are answered before a fault is taken, so a fault planned for a path meets the
    // real request.
    if (preflight) return send(response, withCors(request, host, preflight, url), request)

    const fault = faults.take(address.pathname)
    const handle = () => answerService(request, address, host)
    // For 'late' the service does its work first and only the reply waits. With other kinds the
    // wait comes first, and a reply made by the fault keeps the service from being called at all.
    const early = fault?.kind === 'late' ? await handle() : undefined
    if (fault?.delay) await delay(fault.delay)
    await fault?.until
    const answered = replyOfFault(fault) ?? early ?? (await handle())
    const reply = answered && withCors(request, host, answered, url)
    // A cut request ends here even without a reply, so it never reaches the app.
    if (fault?.kind === 'cut') return reply ? sendHalf(response, reply) : response.destroy()
    if (reply) return send(response, reply, request)
    const app = await opening
    app.answer(request, response)
  }

  async function answerService(
    request: IncomingMessage,
    address: URL,
    host: HostName,
  ): Promise<Reply | undefined> {
    if (host === 'app') return
    if (host === 'answerCards') return callAnswerCards(request, address, address.pathname)
    // '/cdn/a/b.png' gives 'cdn' and '/a/b.png', and '/h5' gives 'h5' and '/'. A family without a
    // case, such as 'assets', returns undefined, which hands the request to the app.
    const [, family, path = '/'] = /^\/(xcx\/api|\w+)(\/.*)?$/.exec(address.pathname) ?? []
    switch (family) {
      case 'xcx/api':
        return callApi(request, address, path)
      case 'storage':
        return answerStorage({ state, clock }, request, address)
      case 'h5':
      case 'website':
        return readWebPage(path, address.searchParams)
      case 'cdn':
        return readContent(path, request)
      case 'monitoring':
        return receiveReport(state, request)
    }
  }

  // The hosts close last, after the sockets, the browser and the app that depend on them.
  async function close() {
    clock.stop()
    closePush()
    closeSockets()
    await closeBrowser(state)
    const app = await opening
    await app.close()
    await hosts.close()
  }

  // If the app fails to open, the caller gets no handle to close, so the ports are released here
  // before the error is passed on.
  await opening.catch(async (error) => {
    await hosts.close()
    throw error
  })
  return { url, urlOf, state, clock, faults, push, close }
}

/** The settings with which the app finds the services at their own addresses. */
const settingsFor = (urlOf: Service['urlOf']) => ({
  VITE_API_HOST: urlOf('/xcx/api').replace('/xcx/api', ''),
  VITE_ANSWER_CARD_HOST: urlOf('/answer-sheet/api').replace('/answer-sheet/api', ''),
  VITE_H5_BASE_URL: urlOf('/h5'),
  VITE_STORAGE_HOSTS: urlOf('/storage').replace('/storage', ''),
  VITE_WEBSITE_URL: urlOf('/website/'),
  VITE_CDN_BASE_URL: urlOf('/cdn/'),
  VITE_MONITOR_ENDPOINT: urlOf('/monitoring'),
  VITE_PUSH_URL: urlOf('/push').replace('http', 'ws'),
})
