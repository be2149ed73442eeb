/*
 * Checks how the files of a view are downloaded before it is imported: when a silent download is
 * given up, what a retry requests, who goes first, and which replies mean that a file is missing.
 * A fake XMLHttpRequest puts each request into a list in the order of sending, and the tests
 * answer them by index. So the positions in `downloads` are part of what is tested.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { lateImport, startImport } from './lateImport'
import { MissingFileError } from './release'

/** Requests that the test answers by hand. */
function stubDownloads() {
  class Download {
    status = 0
    response?: ArrayBuffer
    contentType = 'text/javascript'
    address = ''
    onprogress = () => {}
    onloadend = () => {}
    open = (_: string, address: string) => void (this.address = address)
    getResponseHeader = () => this.contentType
    send = () => void downloads.push(this)
    /**
     * An aborted request ends with status 0 and no response.
     */
    abort = () => this.onloadend()
    answer(status: number, contentType = this.contentType) {
      Object.assign(this, { status, contentType, response: new ArrayBuffer(1) })
      this.onloadend()
    }
  }
  const downloads: Download[] = []
  vi.stubGlobal('XMLHttpRequest', Download)
  onTestFinished(() => void vi.unstubAllGlobals())
  return downloads
}

const view = async () => 'view'

it('gives up a download after eight silent seconds, and no slow one; then loads the rest', async () => {
  vi.useFakeTimers()
  const downloads = stubDownloads()
  const failed = lateImport(view, ['slow.js', 'done.js']).catch(() => 'failed')
  downloads[1].answer(200)
  // Ten rounds of six seconds make a full minute, but no silence reaches eight seconds.
  for (let seconds = 0; seconds < 60; seconds += 6) {
    await vi.advanceTimersByTimeAsync(6000)
    downloads[0].onprogress()
  }
  const settled = vi.fn()
  void failed.then(settled)
  // Six seconds of silence are still accepted; the four after them bring it to ten, past the
  // limit.
  await vi.advanceTimersByTimeAsync(6000)
  expect(settled).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(4000)
  expect(settled).toHaveBeenCalledWith('failed')

  const retried = lateImport(view, ['slow.js', 'done.js'])
  // Only `slow.js` is requested again, as `done.js` arrived in the first attempt.
  expect(downloads.map(({ address }) => address)).toEqual(['/slow.js', '/done.js', '/slow.js'])
  downloads[2].answer(200)
  expect(await retried).toBe('view')
})

it('loads what a tap needs before the files of a preload', async () => {
  const downloads = stubDownloads()
  const addresses = () => downloads.map(({ address }) => address)
  const files = ['a.js', 'b.js', 'c.js', 'd.js', 'e.js', 'shared.js']
  const preload = startImport(() => lateImport(view, files), { isPreload: true })
  // Four of the six files are under way; `e.js` and `shared.js` still wait.
  await vi.waitFor(() => expect(downloads).toHaveLength(4))
  const tapped = lateImport(view, ['tapped.js', 'shared.js'])
  // The tap does not wait for a free place, and takes over `shared.js` from the waiting preload.
  expect(addresses().slice(4)).toEqual(['/tapped.js', '/shared.js'])
  downloads[0].answer(200)
  downloads[4].answer(200)
  // Lets pending promise callbacks run, so that a wrongly started `e.js` would show up. Two
  // downloads have ended, but the tap still needs `shared.js`.
  await new Promise((resolve) => setTimeout(resolve))
  expect(addresses()).not.toContain('/e.js')
  downloads[5].answer(200)
  expect(await tapped).toBe('view')
  await vi.waitFor(() => expect(addresses()).toContain('/e.js'))
  for (const download of downloads) download.answer(200)
  expect(await preload).toBe('view')
})

// An HTML page in place of a script counts as missing even with status 200, whereas a 502 is a
// failure of the server and says nothing about the file.
it.each([
  ['gone1.js', 404, 'text/plain', true],
  ['gone2.js', 200, 'text/html; charset=utf-8', true],
  ['down.js', 502, 'text/html', false],
] as const)('knows a missing file: %s, %i, %s', async (file, status, contentType, isMissing) => {
  const downloads = stubDownloads()
  const preload = startImport(() => lateImport(view, [file]), { isPreload: true })
  // Caught at once, so the rejection is never unhandled while the test waits for the download.
  const error = preload.catch((reason: unknown) => reason)
  await vi.waitFor(() => expect(downloads).toHaveLength(1))
  downloads[0].answer(status, contentType)
  expect((await error) instanceof MissingFileError).toBe(isMissing)
})
