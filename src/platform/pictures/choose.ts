import { openFilePicker } from '@/platform/fileInput'
import { writeFile } from '@/platform/files'

export interface PickedPicture {
  path: string
  name: string
  size: number
}

/** With the types listed, an iPhone converts its HEIC photos to JPEG. */
const accept = 'image/jpeg,image/png,image/webp'

/** Opens the album and returns at most `limit` pictures; none when it is cancelled. */
export async function choosePictures(limit: number): Promise<PickedPicture[]> {
  const files = await openFilePicker({ accept, multiple: limit > 1 })
  return Promise.all(files.slice(0, limit).map(saveTempPicture))
}

/** Lets the phone's own camera app take the photo. */
export async function takeWithCameraApp(): Promise<PickedPicture | undefined> {
  const [file] = await openFilePicker({ accept, camera: true })
  return file && saveTempPicture(file)
}

export async function saveTempPicture(file: File): Promise<PickedPicture> {
  const name = withExtension(file)
  return { path: await writeFile('tmp', name, file), name, size: file.size }
}

/** Some phones return pictures without an extension, but callers read the type from the name. */
function withExtension({ name, type }: File) {
  if (/\.\w+$/.test(name) || !type.startsWith('image/')) return name
  return `${name}.${type.slice('image/'.length).replace('jpeg', 'jpg')}`
}
