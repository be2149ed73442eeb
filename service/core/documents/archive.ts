/*
 * Packs files into one compressed zip in memory, with a space for each character that Windows
 * forbids in file names.
 */
import type { ArchivedFile } from './report'

/** A zip archive. Files with the same name are both kept. */
export async function archive(files: ArchivedFile[]): Promise<Buffer> {
  const { default: JSZip } = await import('jszip')
  const zip = new JSZip()
  for (const { name, bytes } of files) {
    const [, stem, extension] = /^(.*?)(\.\w+)?$/.exec(name.replace(/[\\/:*?"<>|]/g, ' '))!
    let unused = stem + (extension ?? '')
    // Of three files named a.txt, the second becomes a(2).txt and the third a(3).txt.
    for (let copy = 2; zip.file(unused); copy += 1) unused = `${stem}(${copy})${extension ?? ''}`
    zip.file(unused, bytes)
  }
  return zip.generateAsync({ type: 'nodebuffer', compression: 'DEFLATE' })
}
