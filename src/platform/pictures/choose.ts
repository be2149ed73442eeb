import { writeFile } from '../files'

export interface PickedPicture {
  path: string
  name: string
  size: number
}

/** Named one by one: an iPhone then hands over its photos as JPEG, not in a format of its own. */
const formats = ['image/jpeg', 'image/png', 'image/webp']

/** Opens the album; nothing is chosen when the teacher closes it. At most `limit`, in their order. */
export async function choosePictures(limit: number): Promise<PickedPicture[]> {
  const files = await askForFiles(limit > 1 ? 'multiple' : undefined)
  return Promise.all(files.slice(0, limit).map(keepPicture))
}

/** Lets the phone's own camera app take the photo. */
export async function takeWithCameraApp(): Promise<PickedPicture | undefined> {
  const [file] = await askForFiles('capture')
  return file && keepPicture(file)
}

function askForFiles(way?: 'multiple' | 'capture'): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = formats.join()
    if (way) input.setAttribute(way, 'environment')
    // Some browsers tell only an input that belongs to the page what was chosen.
    input.hidden = true
    document.body.append(input)
    const end = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.onchange = end
    input.oncancel = end
    input.click()
  })
}

export async function keepPicture(file: File): Promise<PickedPicture> {
  const name = withExtension(file)
  return { path: await writeFile('tmp', name, file), name, size: file.size }
}

/** Some phones hand over pictures without one, and the kind of a file is read from its name. */
function withExtension({ name, type }: File) {
  if (/\.\w+$/.test(name) || !type.startsWith('image/')) return name
  return `${name}.${type.slice('image/'.length).replace('jpeg', 'jpg')}`
}
