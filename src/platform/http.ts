import { finishBeforeReload } from './unfinishedWork'

/**
 * The app's HTTP client. Any status resolves; only a request without a reply rejects, and its error
 * never contains the URL, the headers or the body.
 */
export interface HttpReply<T = unknown> {
  status: number
  /** Names in lower case. */
  headers: Record<string, string>
  body: T
}

export class RequestError extends Error {
  override name = 'RequestError'
  /** An offline phone has sent nothing; else the service may have done what was asked. */
  constructor(
    readonly errMsg: string,
    readonly mayHaveWorked = true,
  ) {
    super(errMsg)
  }
}

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE'

export interface RequestOptions {
  method: Method
  url: string
  headers?: Record<string, string>
  json?: unknown
  bytes?: Blob
  /** 'json' (default): the parsed body, else its plain text, else undefined when it is empty. */
  replyType?: 'json' | 'text' | 'blob'
  timeout?: number
}

export interface UploadOptions {
  url: string
  file: Blob
  fileName?: string
  /** Form field of the file, 'file' unless given. */
  name?: string
  /** Sent in this order, before the file. */
  fields?: Array<[string, string]>
  headers?: Record<string, string>
  onProgress?: (fraction: number) => void
}

export interface DownloadOptions {
  url: string
  method?: Method
  headers?: Record<string, string>
  json?: unknown
  /** The fraction is 0 for as long as the size is unknown. */
  onProgress?: (fraction: number, loaded: number, total: number) => void
}

export interface RequestDone {
  url: string
  method: string
  /** 0 without a reply. */
  status: number
  duration: number
}

export type UploadSend = (options: UploadOptions) => Promise<HttpReply<string>>

export async function request<T = unknown>(options: RequestOptions): Promise<HttpReply<T>> {
  const { method, replyType = 'json', json, bytes } = options
  const sending = send({
    ...options,
    what: 'request',
    headers: withJsonType(options.headers, json),
    body: bytes ?? (json === undefined ? undefined : JSON.stringify(json)),
    replyType: replyType === 'blob' ? 'blob' : 'text',
  })
  const reply = await (method === 'GET' ? sending : finishBeforeReload(sending))
  return { ...reply, body: (replyType === 'json' ? parsed(reply.body) : reply.body) as T }
}

const plainUpload: UploadSend = (options) => {
  const form = new FormData()
  for (const [name, value] of options.fields ?? []) form.append(name, value)
  const fileName = options.fileName ?? (options.file instanceof File ? options.file.name : 'file')
  form.append(options.name ?? 'file', options.file, fileName)
  return send<string>({
    what: 'uploadFile',
    method: 'POST',
    url: options.url,
    headers: options.headers,
    body: form,
    replyType: 'text',
    onSent: options.onProgress,
  })
}

let currentUpload = plainUpload

/** Posts a file as a multipart form. */
export const upload: UploadSend = (options) => currentUpload(options)

/** Wraps every later upload, replacing any earlier interceptor. */
export function installUploadInterceptor(wrap: (send: UploadSend) => UploadSend): void {
  currentUpload = wrap(plainUpload)
}

export function download(options: DownloadOptions): Promise<HttpReply<Blob>> {
  return send<Blob>({
    what: 'downloadFile',
    method: options.method ?? 'GET',
    url: options.url,
    headers: withJsonType(options.headers, options.json),
    body: options.json === undefined ? undefined : JSON.stringify(options.json),
    replyType: 'blob',
    onReceived: options.onProgress,
  })
}

const doneListeners = new Set<(event: RequestDone) => void>()

export function onRequestDone(listener: (event: RequestDone) => void): () => void {
  doneListeners.add(listener)
  return () => doneListeners.delete(listener)
}

interface Call {
  what: 'request' | 'uploadFile' | 'downloadFile'
  method: Method
  url: string
  headers?: Record<string, string>
  body?: string | Blob | FormData
  replyType: 'text' | 'blob'
  timeout?: number
  onSent?: (fraction: number) => void
  onReceived?: (fraction: number, loaded: number, total: number) => void
}

/** Uses XMLHttpRequest, because fetch reports no upload progress. */
function send<T>(call: Call): Promise<HttpReply<T>> {
  const started = Date.now()
  const wasOnline = navigator.onLine
  return new Promise((resolve, reject) => {
    const xhr = new XMLHttpRequest()
    let timer: ReturnType<typeof setTimeout> | undefined

    function finish(status: number) {
      clearTimeout(timer)
      const event = { url: call.url, method: call.method, status, duration: Date.now() - started }
      for (const listener of doneListeners) listener(event)
    }
    function fail(reason: string) {
      reject(new RequestError(`${call.what}:fail ${reason}`, wasOnline))
      finish(0)
    }
    // The timeout restarts on every progress event, so a large file survives a slow network.
    function restartTimeout() {
      const limit = call.timeout ?? 60_000
      const due = Date.now() + limit
      clearTimeout(timer)
      timer = setTimeout(() => {
        // A timer this late means that the app was suspended: the reply may be waiting unread.
        if (Date.now() - due > 5000) return restartTimeout()
        xhr.onabort = null
        xhr.abort()
        fail('timeout')
      }, limit)
    }

    xhr.onload = () => {
      resolve({ status: xhr.status, headers: replyHeaders(xhr), body: xhr.response as T })
      finish(xhr.status)
    }
    xhr.onerror = () => fail(navigator.onLine ? 'network error' : 'offline')
    xhr.onabort = () => fail('abort')
    xhr.onprogress = ({ loaded, total }) => {
      restartTimeout()
      call.onReceived?.(total ? loaded / total : 0, loaded, total)
    }
    if (call.body !== undefined) {
      xhr.upload.onprogress = ({ loaded, total }) => {
        restartTimeout()
        if (total) call.onSent?.(loaded / total)
      }
    }
    try {
      xhr.open(call.method, call.url)
      xhr.responseType = call.replyType
      for (const [name, value] of Object.entries(call.headers ?? {})) {
        xhr.setRequestHeader(name, value)
      }
      restartTimeout()
      xhr.send(call.body)
    } catch {
      // The browser's own message would quote the address or the header.
      fail('invalid address or header')
    }
  })
}

function withJsonType(headers: Record<string, string> = {}, json: unknown) {
  const named = Object.keys(headers).some((name) => name.toLowerCase() === 'content-type')
  return json === undefined || named ? headers : { 'Content-Type': 'application/json', ...headers }
}

function parsed(body: unknown): unknown {
  if (!body) return undefined
  try {
    return JSON.parse(body as string)
  } catch {
    return body
  }
}

function replyHeaders(xhr: XMLHttpRequest): Record<string, string> {
  const lines = xhr.getAllResponseHeaders().trim().split(/\r?\n/)
  return Object.fromEntries(
    lines.filter(Boolean).map((line) => {
      const colon = line.indexOf(':')
      return [line.slice(0, colon).trim().toLowerCase(), line.slice(colon + 1).trim()]
    }),
  )
}
