/*
 * Answers HTTP requests to the object storage: GET and HEAD read a file, POST takes an upload as a
 * form and PUT as raw bytes. Both kinds of upload are stored only after their signature check,
 * through one function that turns down empty content. A refusal thrown on any of these paths
 * becomes a text reply at the entry point.
 */
import type { IncomingMessage } from 'node:http'
import { largestUpload, readBody, readBytes } from '@service/core/http/body'
import { cutToRange } from '@service/core/http/range'
import { Refusal } from '@service/core/http/refusal'
import { Reply, textReply } from '@service/core/http/reply'
import type { Context } from '@service/core/service'
import { readStored, storedFiles } from '.'
import { checkForm, checkPut } from './signing'

/** Answers uploads and downloads under /storage/. */
export async function answerStorage(context: Context, request: IncomingMessage, address: URL) {
  // The inner function is async, so even its direct throws arrive here as rejections. Errors other
  // than refusals go on to the caller.
  return answer(context, request, address).catch((error) => {
    if (error instanceof Refusal) return textReply(error.message, error.code)
    throw error
  })
}

async function answer(context: Context, request: IncomingMessage, address: URL): Promise<Reply> {
  switch (request.method) {
    case 'GET':
    case 'HEAD':
      return readFile(context, address, request.headers.range)
    case 'POST':
      return receiveForm(context, request)
    case 'PUT':
      return receiveBytes(context, request, address)
    default:
      throw new Refusal(405, 'Method not allowed')
  }
}

async function readFile({ state }: Context, address: URL, range?: string): Promise<Reply> {
  const file = await readStored(state, address.pathname)
  if (!file) throw new Refusal(404, 'No such file')
  const headers: Record<string, string> = {
    'content-type': file.type,
    'cache-control': 'public, max-age=31536000, immutable',
  }
  if (file.name) {
    // Header values can't hold Chinese characters, so the name is percent-encoded as UTF-8.
    headers['content-disposition'] = `attachment; filename*=UTF-8''${encodeURIComponent(file.name)}`
  }
  return cutToRange(new Reply(file.bytes, headers), range)
}

async function receiveForm(context: Context, request: IncomingMessage): Promise<Reply> {
  const form = await (await readBody(request)).form()
  const key = checkForm(context, form)
  if (!key) throw new Refusal(403, 'The form is not signed like this, or has expired')
  const file = form.get('file')
  // A missing file, or a plain text field of that name, becomes an empty buffer, which the store
  // step then refuses.
  const bytes = file instanceof File ? Buffer.from(await file.arrayBuffer()) : Buffer.alloc(0)
  store(context, key, bytes)
  const wanted = Number(form.get('success_action_status'))
  // The form may ask for 200 or 201. Anything else gives 204, as does a missing field, which
  // counts as 0.
  return new Reply('', {}, [200, 201].includes(wanted) ? wanted : 204)
}

async function receiveBytes(
  context: Context,
  request: IncomingMessage,
  address: URL,
): Promise<Reply> {
  const key = address.pathname.replace('/storage/', '')
  const bytes = await readBytes(request, largestUpload)
  if (!checkPut(context, key, address.searchParams, request.headers['content-type'])) {
    throw new Refusal(403, 'The address is not signed like this, or has expired')
  }
  store(context, key, bytes)
  return new Reply('', {})
}

function store({ state }: Context, key: string, bytes: Buffer) {
  if (!bytes.length) throw new Refusal(403, 'There is no file, or an empty one')
  storedFiles(state).set(key, { bytes })
}
