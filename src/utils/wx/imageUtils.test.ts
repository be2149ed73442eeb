/*
 * Checks that appFileToBuffer returns a file's exact bytes and rejects other paths.
 */
import { expect, it } from 'vitest'
import { writeFile } from '@/platform/files'
import { appFileToBuffer } from './imageUtils'

// Each character takes three bytes in UTF-8, hence 6.
it.each([
  ['上课', 6],
  ['', 0],
])('reads all bytes of a file: "%s"', async (text, size) => {
  const path = await writeFile('tmp', 'a.txt', new Blob([text]))
  const bytes = await appFileToBuffer(path)
  expect([bytes.byteLength, new TextDecoder().decode(bytes)]).toEqual([size, text])
})

// The folder pattern rejects 'documents/' before any read; the second path reaches readFile.
it.each([
  ['documents/', 'not a file'],
  ['tmp/1/gone.jpg', 'file:fail missing'],
])('fails for what is no file: %s', async (path, message) => {
  await expect(appFileToBuffer(path)).rejects.toThrow(message)
})
