import { readFile } from '@/platform/files'
import { extractOrientation, type Orientation } from './orientation'

export interface PictureInfo {
  /** In pixels, as the picture is shown upright. */
  width: number
  height: number
  /** The Exif orientation; `compressPicture` applies it automatically. */
  orientation: Orientation
}

export async function pictureInfo(path: string): Promise<PictureInfo> {
  const file = await readFile(path)
  const { orientation } = await extractOrientation(file)
  const url = URL.createObjectURL(file)
  try {
    // The size is known without decoding the picture.
    const image = await new Promise<HTMLImageElement>((resolve, reject) => {
      const loading = new Image()
      loading.onload = () => resolve(loading)
      loading.onerror = () => reject(new Error('not a picture'))
      loading.src = url
    })
    return { width: image.naturalWidth, height: image.naturalHeight, orientation }
  } finally {
    URL.revokeObjectURL(url)
  }
}
