/*
 * Runs both ways of uploading, the signed form and the presigned PUT, against a real local HTTP
 * server. Only the service call that hands out addresses and signatures is mocked, so headers,
 * bodies and retries are tested as they are sent. A test queues the server's answers in `statuses`
 * and afterwards reads the requests from `received`.
 */
import { createServer, type IncomingHttpHeaders, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { apiClient } from '@/api/apiClient'
import { writeFile } from '@/platform/files'
import { installUploadInterceptor } from '@/platform/http'
import { useUserStore } from '@/stores/modules/user'
import { uploadInterceptor } from './uploadInterceptor'
import { presignedUpload } from './presignedUpload'
import { suffixOf } from './suffixOf'
import { uploadToOss } from './uploadToOss'

/** Both upload functions run against this storage, which answers with the next of `statuses`. */
let storage: Server
let uploadUrl: string
const statuses: number[] = []
const received: Array<{ method?: string; headers: IncomingHttpHeaders; body: string }> = []

beforeAll(async () => {
  storage = createServer((request, response) => {
    // The test page and this server have different origins, so without these headers the replies
    // could be withheld from the client.
    for (const header of ['Origin', 'Headers', 'Methods']) {
      response.setHeader(`Access-Control-Allow-${header}`, '*')
    }
    // Preflight requests are answered but not recorded, so they neither use up a status nor count
    // as an upload.
    if (request.method === 'OPTIONS') return response.end()
    const chunks: Buffer[] = []
    request.on('data', (chunk) => chunks.push(chunk))
    request.on('end', () => {
      const { method, headers } = request
      received.push({ method, headers, body: Buffer.concat(chunks).toString() })
      // With no status queued, an upload succeeds with 200.
      response.writeHead(statuses.shift() ?? 200).end()
    })
  })
  // Port 0 lets the system choose a free port, which is known only once the server listens.
  await new Promise<void>((done) => storage.listen(0, done))
  uploadUrl = `http://localhost:${(storage.address() as AddressInfo).port}/bucket`
})
afterAll(() => void storage.close())

const fileUrl = 'https://cdn.example/page.jpg'
const names = ['policy', 'x_oss_signature_version', 'x_oss_credential', 'x_oss_date']
/**
 * Each value is its own name in angle brackets, so a value that lands in the wrong form field is
 * noticed.
 */
const signature = Object.fromEntries(
  [...names, 'signature', 'security_token'].map((name) => [name, `<${name}>`]),
)
const onServiceCall = vi.fn()
/**
 * The capital suffix of the file must reach the service as 'jpg'.
 */
const picture = (text = 'page') => writeFile('tmp', 'a.JPG', new Blob([text]))

beforeEach(() => {
  // The server holds on to these same arrays, so they are emptied and not replaced.
  statuses.length = 0
  received.length = 0
  onServiceCall.mockClear()
  useUserStore().token = 'session'
  installUploadInterceptor(uploadInterceptor)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // One reply serves both ways of uploading: the key and signature are for the form, the content
  // type is for the PUT.
  vi.spyOn(apiClient, 'post').mockImplementation(async (...call: unknown[]) => {
    onServiceCall(...call)
    return { keyValue: '<key>', uploadUrl, fileUrl, signature, contentType: 'image/jpeg' } as never
  })
})

it('posts the signed form, the file last', async () => {
  expect(await uploadToOss(await picture(), 'IMG', 'jpg')).toBe(fileUrl)
  expect(onServiceCall).toHaveBeenCalledWith('/user/auth/oss/generate_signature/app', {
    fileType: 'IMG',
    suffix: 'jpg',
  })
  // Takes the name and value of each form part: the value starts after the blank line and ends
  // before the next boundary. Comparing the parts as a list checks their order too.
  const parts = [...received[0].body.matchAll(/name="([^"]+)"[^]*?\r\n\r\n([^]*?)\r\n--/g)]
  expect(parts.map(([, name, value]) => [name, value])).toEqual([
    ['key', '<key>'],
    ['policy', '<policy>'],
    ['x-oss-signature-version', '<x_oss_signature_version>'],
    ['x-oss-credential', '<x_oss_credential>'],
    ['x-oss-date', '<x_oss_date>'],
    ['x-oss-signature', '<signature>'],
    ['x-oss-security-token', '<security_token>'],
    ['success_action_status', '200'],
    ['file', 'page'],
  ])
})

// Status 201 counts as a failure although it is a 2xx code. In the first case the second try
// succeeds, so the third is not used. When several tries run out, a general message replaces the
// last error; with a single try that error itself is reported.
it.each([
  { tries: 3, answers: [500, 204], result: fileUrl },
  { tries: 3, answers: [403, 201, 403], result: '上传失败，已重试3次' },
  { tries: 1, answers: [201], result: 'OSS上传失败，状态码: 201' },
  { tries: 1, answers: [403], result: 'uploadFile:fail statusCode 403' },
] as const)('$tries tries, answered $answers: $result', async ({ tries, answers, result }) => {
  statuses.push(...answers)
  const outcome = await uploadToOss(await picture(), 'IMG', 'jpg', tries).catch((e) => e.message)
  expect(outcome).toBe(result)
  expect(received).toHaveLength(answers.length)
  // The signature is fetched once and used again for each further try.
  expect(onServiceCall).toHaveBeenCalledTimes(1)
})

it('puts the bytes to a presigned address, without the session', async () => {
  // The first upload is answered with 204 and succeeds, the second gets 201 and must fail.
  statuses.push(204, 201)
  expect(await presignedUpload(await picture(), 'IMG')).toBe(fileUrl)
  expect(onServiceCall).toHaveBeenCalledWith('/user/auth/oss/presignUrl/v3', {
    fileType: 'IMG',
    suffix: 'jpg',
  })
  expect(received[0]).toMatchObject({
    method: 'PUT',
    body: 'page',
    headers: { 'content-type': 'image/jpeg' },
  })
  expect(JSON.stringify(received[0].headers)).not.toContain('session')
  await expect(presignedUpload(await picture(), 'IMG')).rejects.toThrow('OSS上传失败，状态码: 201')
})

it('stores no empty file', async () => {
  const path = await picture('')
  // Three tries are allowed, yet the original message arrives and not the one about retries.
  await expect(uploadToOss(path, 'IMG', 'jpg', 3)).rejects.toThrow('读取文件为空')
  await expect(presignedUpload(path, 'IMG')).rejects.toThrow('读取文件为空')
  expect(received).toEqual([])
})

// The suffix is in lower case and leaves out the query. A dot in a folder name such as `1.5` does
// not count.
it.each([
  ['tmp/1/IMG_1.JPG', 'jpg'],
  ['tmp/1/第一页?.png', 'png'],
  ['tmp/1.5/scan', ''],
  ['https://oss.example/a.b/report.PDF?v=1.2', 'pdf'],
])('%s has the suffix "%s"', (address, suffix) => expect(suffixOf(address)).toBe(suffix))
