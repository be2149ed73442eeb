import { openFilePicker } from '@/platform/fileInput'
import { writeFile } from '@/platform/files'
import { mediaLength } from './mediaLength'

export interface PickedVideo {
  path: string
  name: string
  size: number
  /** In seconds; 0 when it cannot be read. */
  length: number
}

/** Films a video or picks one from the album. Resolves to undefined when it is cancelled. */
export async function chooseVideo(from: 'camera' | 'album'): Promise<PickedVideo | undefined> {
  const [file] = await openFilePicker({ accept: 'video/*', camera: from === 'camera' })
  if (!file) return undefined
  const name = file.name.includes('.') ? file.name : `视频${Date.now()}.mp4`
  const url = URL.createObjectURL(file)
  const length = await mediaLength(url).finally(() => URL.revokeObjectURL(url))
  return { path: await writeFile('tmp', name, file), name, size: file.size, length }
}
