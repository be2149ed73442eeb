import { onTestFinished, vi } from 'vitest'
import { routes } from './config/routes'
import { tabs } from './config/tabBar'
import { dialogs } from './platform/dialogs'
import { relaunch, startPages } from './platform/pages'

/** A call of the app to the service. */
export interface ServiceCall {
  method: string
  /** From the API's base address on, query included. */
  path: string
  headers: Record<string, string>
  body: unknown
}

/**
 * Stubs the app's HTTP requests for one test and returns the recorded calls. `answer` returns the
 * reply's JSON body, or a `Response` with another status, or a promise of either; throwing simulates
 * a lost connection.
 */
export function stubService(answer: (call: ServiceCall) => unknown): ServiceCall[] {
  const calls: ServiceCall[] = []

  class StubbedRequest {
    upload = {}
    status = 0
    response: unknown
    onload = () => {}
    onerror = () => {}
    private call: ServiceCall = { method: '', path: '', headers: {}, body: undefined }

    open(method: string, url: string) {
      this.call.method = method
      this.call.path = url.replace(/^.*\/xcx\/api\//, '/')
    }
    setRequestHeader(name: string, value: string) {
      this.call.headers[name] = value
    }
    getAllResponseHeaders() {
      return ''
    }
    abort() {}
    async send(body?: string | Blob) {
      const text = body instanceof Blob ? await body.text() : body
      this.call.body = text === undefined ? undefined : JSON.parse(text)
      calls.push(this.call)
      try {
        const reply = await answer(this.call)
        const isWhole = reply instanceof Response
        this.status = isWhole ? reply.status : 200
        if (isWhole) this.response = await reply.clone().text()
        else this.response = reply === undefined ? '' : JSON.stringify(reply)
      } catch {
        return this.onerror()
      }
      this.onload()
    }
  }

  vi.stubGlobal('XMLHttpRequest', StubbedRequest)
  onTestFinished(() => void vi.unstubAllGlobals())
  return calls
}

/**
 * An upload stub that the test resolves by hand. Pending uploads are rejected when the test ends,
 * because they would block the queue that all uploads share.
 */
export function stubUploads() {
  const calls: Array<{ path: string; accept: (url: string) => void; refuse: () => void }> = []
  let isOver = false
  onTestFinished(() => {
    isOver = true
    for (const call of calls) call.refuse()
  })
  const store = (path: string) =>
    new Promise<string>((accept, reject) => {
      const refuse = () => reject(new Error('no network'))
      if (isOver) refuse()
      else calls.push({ path, accept, refuse })
    })
  return { calls, store }
}

/** Starts the real page stack with one empty page at this address. */
export async function openTestPage(address: string) {
  history.replaceState(null, '')
  await startPages({ appName: '', routes, tabs, load: async () => ({ render: () => null }) })
  await relaunch(address)
}

/** A function, because the compiler remembers what a test has assigned to the toast. */
export const shownToast = () => dialogs.toast?.text

/** The browser's storage by the names of the keys, as an earlier run of the app has left it. */
export const storedValues = {
  get<T = unknown>(name: string): T | undefined {
    const text = localStorage.getItem(`app:${name}`)
    return text === null ? undefined : JSON.parse(text)
  },
  set: (name: string, value: unknown) => localStorage.setItem(`app:${name}`, JSON.stringify(value)),
  remove: (name: string) => localStorage.removeItem(`app:${name}`),
  names: () => Object.keys(localStorage).flatMap((entry) => /^app:(.*)/.exec(entry)?.[1] ?? []),
}
