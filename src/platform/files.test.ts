/*
 * Checks the file store on top of an IndexedDB in memory: naming, copying, expiry, replacement,
 * failures and object URLs. The tests write through the module's functions and use the returned
 * paths to read back. The disk outlasts a single test, so `documents` and `saved` are emptied
 * after each one, while the test that writes drafts removes them itself. Two tests import the
 * module afresh, which gives it a new memory above the same disk.
 */
import { IDBObjectStore } from 'fake-indexeddb'
import { afterEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import {
  copyFile,
  listFiles,
  readFile,
  removeDocuments,
  removeFile,
  useFileUrl,
  writeFile,
} from './files'

const text = async (path: string) => (await readFile(path)).text()
/**
 * A job that succeeds yields its result in place of a reason, so the comparison that follows
 * fails.
 */
const failure = (job: Promise<unknown>) => job.catch((error) => error.reason)

afterEach(async () => {
  for (const folder of ['documents', 'saved'] as const) {
    for (const path of await listFiles(folder)) await removeFile(path)
  }
})

it('keeps a file under its real name in each of its folders', async () => {
  const photo = await writeFile('tmp', 'a.jpg', new Blob(['photo'], { type: 'image/jpeg' }))
  expect(photo).toMatch(/^tmp\/\w+\/a\.jpg$/)
  const saved = await copyFile(photo, 'saved')
  const document = await copyFile(photo, 'documents', '作业.jpg')
  expect(document).toBe('documents/作业.jpg')
  expect(await listFiles('saved')).toEqual([saved])

  await removeFile(photo)
  expect(await failure(readFile(photo))).toBe('missing')
  const file = await readFile(document)
  expect([file.name, file.type, await file.text()]).toEqual(['作业.jpg', 'image/jpeg', 'photo'])
})

it('removes documents that are old enough, also those of an earlier version at last', async () => {
  // Only the date is faked, so timers that the awaited storage may use keep running.
  vi.useFakeTimers({ toFake: ['Date'] })
  const day = 24 * 60 * 60_000
  const month = () => removeDocuments(Date.now() - 30 * day)
  await writeFile('documents', '一月.xlsx', new Blob())
  // Forgets when the document was written, so the next call has to count its age from that moment.
  localStorage.clear()
  await month()
  vi.setSystemTime(Date.now() + 20 * day)
  const later = await writeFile('documents', '二月.xlsx', new Blob())
  vi.setSystemTime(Date.now() + 11 * day)
  // This is day 31, so the limit is day 1: January counts from day 0 and goes, February was
  // written on day 20 and stays.
  await month()
  expect(await listFiles('documents')).toEqual([later])
  await removeDocuments(Infinity)
  expect(await listFiles('documents')).toEqual([])
  expect(JSON.stringify(localStorage)).not.toContain('二月')
})

it('survives a reload, except for temporary files', async () => {
  const document = await writeFile('documents', 'a.txt', new Blob(['kept']))
  const photo = await writeFile('tmp', 'a.jpg', new Blob(['gone']))
  // The next import evaluates the module again: its map of temporary files starts empty, but the
  // database is the same.
  vi.resetModules()
  const reloaded = await import('./files')
  expect(await (await reloaded.readFile(document)).text()).toBe('kept')
  expect(await failure(reloaded.readFile(photo))).toBe('missing')
})

it('loses nothing when its worker cannot be loaded', async () => {
  class MissingWorker {
    onerror = () => {}
    terminate = () => {}
    constructor() {
      // The error comes after the constructor has returned, so whoever creates the worker can
      // first set its own `onerror`.
      setTimeout(() => this.onerror())
    }
  }
  vi.stubGlobal('Worker', MissingWorker)
  vi.resetModules()
  const phone = await import('./files')
  // Both writes start before the worker reports its error, so neither of the two may get lost.
  // Their equal names do not clash, because each draft gets a folder of its own.
  const photos = await Promise.all(
    ['1', '2'].map((photo) => phone.writeFile('drafts', 'a.jpg', new Blob([photo]))),
  )
  vi.unstubAllGlobals()
  expect(await Promise.all(photos.map(text))).toEqual(['1', '2'])
  // The cleanup after each test does not cover `drafts`.
  await Promise.all(photos.map(removeFile))
})

it('replaces a document when written, but never by a copy', async () => {
  const path = await writeFile('documents', 'a.txt', new Blob(['1']))
  await writeFile('documents', 'a.txt', new Blob(['2']))
  const other = await writeFile('tmp', 'a.txt', new Blob(['3']))
  // The copy keeps the name `a.txt` and so meets the existing document.
  expect(await failure(copyFile(other, 'documents'))).toBe('exists')
  expect(await text(path)).toBe('2')
})

it('keeps the old document when the disk is full', async () => {
  const path = await writeFile('documents', 'a.txt', new Blob(['old']))
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(function (this: IDBObjectStore) {
    throw new DOMException('full', 'QuotaExceededError')
  })
  expect(await failure(writeFile('documents', 'a.txt', new Blob(['new'])))).toBe('full')
  expect(await text(path)).toBe('old')
})

// Separators and reserved characters become underscores one by one, so `../../token` turns into
// `.._.._token`. A name of nothing but dots, or one that is empty once trimmed, gets `file` in
// front.
it.each([
  ['../../token', 'documents/.._.._token'],
  ['三/四班\\作文.docx', 'documents/三_四班_作文.docx'],
  ['"10:30"<作文*>|?.docx', 'documents/_10_30__作文____.docx'],
  ['..', 'documents/file..'],
  ['  ', 'documents/file'],
])('a typed name stays in its folder: %s', async (name, path) => {
  expect(await writeFile('documents', name, new Blob())).toBe(path)
})

it("provides a file's URL until its component unmounts", async () => {
  const freed = vi.spyOn(URL, 'revokeObjectURL')
  const photo = await writeFile('tmp', 'a.jpg', new Blob(['photo']))
  const path = ref(photo)
  // Stopping the scope runs its dispose callbacks, as unmounting a component does.
  const scope = effectScope()
  const url = scope.run(() => useFileUrl(() => path.value))!
  await vi.waitFor(() => expect(url.value).toMatch(/^blob:/))
  const first = url.value
  path.value = 'https://a.cn/a.jpg'
  await nextTick()
  expect(url.value).toBe('https://a.cn/a.jpg')
  expect(freed).toHaveBeenCalledWith(first)

  path.value = photo
  await vi.waitFor(() => expect(url.value).toMatch(/^blob:/))
  scope.stop()
  expect(freed).toHaveBeenCalledWith(url.value)
})
