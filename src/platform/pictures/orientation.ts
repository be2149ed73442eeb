/** The Exif orientations, in the order of their values 1 to 8. */
const orientations = [
  'up',
  'up-mirrored',
  'down',
  'down-mirrored',
  'left-mirrored',
  'right',
  'right-mirrored',
  'left',
] as const

export type Orientation = (typeof orientations)[number]

/**
 * Returns the file's Exif orientation and a copy with it reset, because browsers differ in whether
 * they apply it when decoding in a worker.
 */
export async function extractOrientation(
  file: Blob,
): Promise<{ orientation: Orientation; unrotated: Blob }> {
  const start = await file.slice(0, 128 * 1024).arrayBuffer()
  const entry = findEntry(new DataView(start))
  const orientation = entry && orientations[entry.value - 1]
  if (!orientation || orientation === 'up') return { orientation: 'up', unrotated: file }
  const up = new DataView(new ArrayBuffer(2))
  up.setUint16(0, 1, entry.littleEndian)
  const unrotated = new Blob([file.slice(0, entry.at), up.buffer, file.slice(entry.at + 2)], {
    type: file.type,
  })
  return { orientation, unrotated }
}

/** Finds the orientation tag in the Exif segment of a JPEG file. */
function findEntry(data: DataView) {
  try {
    if (data.getUint16(0) !== 0xffd8) return undefined
    let at = 2
    // Each segment starts with a marker and a length that excludes the marker.
    while (data.getUint16(at) !== 0xffe1 || data.getUint32(at + 4) !== 0x45786966) {
      if (data.getUint8(at) !== 0xff || data.getUint16(at) === 0xffda) return undefined
      at += 2 + data.getUint16(at + 2)
    }
    const tiff = at + 10
    const littleEndian = data.getUint16(tiff) === 0x4949
    const directory = tiff + data.getUint32(tiff + 4, littleEndian)
    const entries = data.getUint16(directory, littleEndian)
    for (let index = 0; index < entries; index += 1) {
      const entry = directory + 2 + index * 12
      if (data.getUint16(entry, littleEndian) !== 0x0112) continue
      return { at: entry + 8, value: data.getUint16(entry + 8, littleEndian), littleEndian }
    }
  } catch {
    // Truncated data: treat the file as having no orientation.
  }
  return undefined
}
