// @vitest-environment node
import { expect, it, vi } from 'vitest'
import type { FileKind, OssPostPolicy, OssPresignedUrl } from '@/api/upload/storage'
import { createState } from '@service/core/state'
import { type LocalServer } from '@service/server'
import { startTestService } from '@service/testing'
import { addFile, readStored, storeFile } from '.'
import { signForm, signPut } from './signing'

/**
 * The text doubles as the content that the range test cuts: counted from 0, its bytes 2 to 6 spell
 * "photo".
 */
const photo = 'a photo of an essay'
/**
 * One service runs for all tests of this file. Because the signing secret belongs to
 * `server.state`, forms signed here with `server` as the context pass the checks behind its
 * routes.
 */
const { server, call } = await startTestService()

async function getForm(suffix = 'jpg'): Promise<OssPostPolicy> {
  const body = { fileType: 'IMG' satisfies FileKind, suffix }
  return (await call('POST', '/user/auth/oss/generate_signature/app', body)).data
}

async function getPutAddress(): Promise<OssPresignedUrl> {
  const body = { fileType: 'IMG', suffix: 'jpg' }
  return (await call('POST', '/user/auth/oss/presignUrl/v3', body)).data
}

/** The context of a call that was made so many minutes ago. */
const callTo = (server: LocalServer, minutes: number) => ({
  ...server,
  clock: { ...server.clock, now: () => Date.now() - minutes * 60_000 },
})

/**
 * `changes` is spread last, so a test can replace a field of the valid form, including `file`, by
 * giving it the same name. The signed values come back with underscores in their names but have to
 * be posted with hyphens, as the policy lists them.
 */
function post({ uploadUrl, keyValue, signature }: OssPostPolicy, changes = {}, file = photo) {
  const fields = {
    key: keyValue,
    policy: signature.policy,
    'x-oss-signature-version': signature.x_oss_signature_version,
    'x-oss-credential': signature.x_oss_credential,
    'x-oss-date': signature.x_oss_date,
    'x-oss-signature': signature.signature,
    'x-oss-security-token': signature.security_token,
    success_action_status: '200',
    file: new File([file], 'photo.jpg'),
    ...changes,
  }
  const body = new FormData()
  Object.entries(fields).forEach(([name, value]) => body.append(name, value))
  return fetch(uploadUrl, { method: 'POST', body })
}

it('stores the file of a signed form, and serves it to the app, whole or by range', async () => {
  // The suffix in capitals must still lead to the type image/jpeg.
  const form = await getForm('JPG')
  expect((await post(form)).status).toBe(200)
  // The same form is accepted a second time, since nothing in its policy limits it to one use.
  // `success_action_status` is not among the signed fields, so changing it only changes the status
  // of the reply.
  expect((await post(form, { success_action_status: '' })).status).toBe(204)

  const whole = await fetch(form.fileUrl, { headers: { origin: server.url } })
  expect(Object.fromEntries(whole.headers)).toMatchObject({
    'content-type': 'image/jpeg',
    'cache-control': expect.stringContaining('immutable'),
    'access-control-allow-origin': server.url,
  })
  expect(await whole.text()).toBe(photo)
  // Both ends of a byte range are inclusive, so 2-6 asks for five bytes.
  const part = await fetch(form.fileUrl, { headers: { range: 'bytes=2-6' } })
  expect([part.status, await part.text()]).toEqual([206, 'photo'])
})

// Each case changes one field of an otherwise valid form. The false signature has 64 characters,
// as many as a SHA-256 digest in hex, so it gets past the comparison of lengths and is refused by
// its content. The replaced policy fails at the signature, before it is decoded.
it.each([
  ['another key', { key: 'mine.jpg' }],
  ['another policy', { policy: Buffer.from('{"fields":{}}').toString('base64') }],
  ['another signature', { 'x-oss-signature': 'f'.repeat(64) }],
  ['another credential', { 'x-oss-credential': '' }],
  ['another date', { 'x-oss-date': '2030-01-01' }],
  ['another token', { 'x-oss-security-token': 'x' }],
  ['no file', { file: 'text' }],
  ['an empty file', { file: new File([], 'photo.jpg') }],
])('refuses a form with %s', async (_, changes) => {
  const form = await getForm()
  expect((await post(form, changes)).status).toBe(403)
  // A refused form must leave nothing behind. Each case asks for a form of its own, so no earlier
  // upload can have filled this key.
  expect((await fetch(form.fileUrl)).status).toBe(404)
})

it('refuses a form of another instance and one that has expired', async () => {
  // The same server with a fresh state gets another secret, so its signatures don't match here.
  const other = { ...server, state: createState() }
  // A form is valid for 30 minutes: one signed 29 minutes ago has a minute left, one signed 31
  // minutes ago ended a minute ago.
  expect((await post(signForm(callTo(server, 29), 'jpg'))).status).toBe(200)
  expect((await post(signForm(callTo(server, 31), 'jpg'))).status).toBe(403)
  // Signed at the present time, so the foreign secret is what gets it refused and not its age.
  expect((await post(signForm(callTo(other, 0), 'jpg'))).status).toBe(403)
})

it('accepts a PUT only at a signed address', async () => {
  const put = (url: string, type = 'image/jpeg', body = photo) =>
    fetch(url, { method: 'PUT', headers: { 'content-type': type }, body })
  const { uploadUrl, contentType, fileUrl } = await getPutAddress()
  const { uploadUrl: expired } = signPut(callTo(server, 31), 'jpg')

  // The first three break what is signed: "x" is no hex digit and so differs from whatever it
  // replaces, a leading 9 moves the expiry far ahead, and the key is part of the signed text. The
  // others keep a valid signature but send a wrong type, no content, or come too late. The
  // requests all start while the list is built, and their replies are awaited in turn.
  for (const refused of [
    put(uploadUrl.replace(/signature=./, 'signature=x')),
    put(uploadUrl.replace(/expires=./, 'expires=9')),
    put(uploadUrl.replace('.jpg', '.html'), 'text/html; charset=utf-8'),
    put(uploadUrl, 'image/png'),
    put(uploadUrl, 'image/jpeg', ''),
    put(expired),
  ]) {
    expect((await refused).status).toBe(403)
  }
  // Has to come before the accepted upload below, which stores a file at this very address.
  expect((await fetch(fileUrl)).status).toBe(404)
  expect((await put(uploadUrl, contentType)).status).toBe(200)
  expect(await (await fetch(fileUrl)).text()).toBe(photo)
})

it('refuses to sign an unsupported file type', async () => {
  // Plain objects inherit a `constructor`, which in turn has a `name`; looking up the supported
  // types must not take these for a kind and its suffix.
  for (const body of [
    { fileType: 'IMG', suffix: 'html' },
    { fileType: 'AUDIO', suffix: 'jpg' },
    { fileType: 'constructor', suffix: 'name' },
    {},
  ]) {
    expect((await call('POST', '/user/auth/oss/presignUrl/v3', body)).code).toBe(400)
  }
})

it('reads stored files by their address, and fetches no others', async () => {
  const { state } = server
  const address = storeFile(server, Buffer.from(photo), 'png')
  expect(await readStored(state, address)).toMatchObject({ type: 'image/png' })
  expect(await readStored(state, 'https://elsewhere.example/photo.png')).toBeUndefined()
})

it('makes a file at its first read, once for concurrent reads', async () => {
  // Fails at the first call and gives the photo from the second on.
  const make = vi.fn().mockRejectedValueOnce(new Error()).mockResolvedValue(Buffer.from(photo))
  const address = addFile(server.state, { bytes: make }, 'jpg')
  await expect(readStored(server.state, address)).rejects.toThrow()
  const read = async () => (await readStored(server.state, address))!.bytes.toString()
  // Both reads begin before the file is made and have to share one call of `make`.
  expect(await Promise.all([read(), read()])).toEqual([photo, photo])
  expect(await read()).toBe(photo)
  // One failed call and one successful one: the failure isn't remembered, the result is.
  expect(make).toHaveBeenCalledTimes(2)
})
