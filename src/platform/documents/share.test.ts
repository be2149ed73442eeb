/*
 * Runs `shareFile` against a simulated phone for each row of a table, and checks its outcome:
 * shared, saved instead, rejected, or quietly ended. The browser's sharing functions and the link
 * click that saves a file are replaced, so nothing leaves the test.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { writeFile } from '@/platform/files'
import { shareFile } from './share'

const refusal = (name: string) => new DOMException('', name)

// A row names only what differs from a phone that can share, has a recent tap and may save.
// Without `error`, the call must resolve.
it.each([
  { phone: 'shares files', shared: true },
  { phone: 'has no sharing', hasSharing: false, saved: true },
  {
    phone: 'has no sharing, where the file can open instead',
    hasSharing: false,
    orSave: false,
    error: 'share:fail not supported',
  },
  { phone: 'refuses this kind of file', failure: refusal('NotAllowedError'), saved: true },
  { phone: 'was told not to share after all', failure: refusal('AbortError') },
  { phone: 'no longer knows of the tap', isActive: false, error: 'share:fail no tap' },
])('a phone that $phone', async (example) => {
  const {
    shared,
    saved,
    failure,
    error,
    hasSharing = true,
    isActive = true,
    orSave = true,
  } = example
  const share = vi.fn<(data: ShareData) => Promise<void>>()
  if (failure) share.mockRejectedValue(failure)
  const canShare = hasSharing ? () => true : undefined
  vi.stubGlobal('navigator', { canShare, share, userActivation: { isActive } })
  onTestFinished(() => void vi.unstubAllGlobals())
  const save = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockReturnValue()

  const path = await writeFile('tmp', '报告.docx', new Blob(['report']))
  // A resolved call gives undefined, which equals the missing `error`; a rejected one gives its
  // message.
  expect(await shareFile(path, { orSave }).catch(({ message }) => message)).toBe(error)
  expect(save).toHaveBeenCalledTimes(saved ? 1 : 0)
  if (shared) {
    const [file] = share.mock.calls[0][0].files!
    // The blob was written without a type, so this one must come from the extension.
    expect([file.name, file.type]).toEqual(['报告.docx', expect.stringMatching(/wordprocessingml/)])
  }
})
