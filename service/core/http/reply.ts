/** An HTTP response. A handler that returns one bypasses the envelope. */
export class Reply {
  constructor(
    readonly body: Buffer | string,
    readonly headers: Record<string, string>,
    readonly status = 200,
  ) {}
}

export function jsonReply(value: unknown, status = 200): Reply {
  return new Reply(
    JSON.stringify(value),
    { 'content-type': 'application/json; charset=utf-8', 'cache-control': 'no-store' },
    status,
  )
}

export function htmlReply(html: string, status = 200): Reply {
  return new Reply(html, { 'content-type': 'text/html; charset=utf-8' }, status)
}

export function textReply(text: string, status: number): Reply {
  return new Reply(text, { 'content-type': 'text/plain; charset=utf-8' }, status)
}

/** A file that the app saves under its own name. */
export function downloadReply(bytes: Buffer, contentType: string, fileName: string): Reply {
  return new Reply(bytes, {
    'content-type': contentType,
    'content-disposition': `attachment; filename*=UTF-8''${encodeURIComponent(fileName)}`,
    'cache-control': 'no-store',
  })
}
