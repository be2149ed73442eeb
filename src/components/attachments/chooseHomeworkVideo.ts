import { chooseAction, toast } from '@/platform/dialogs'
import { removeFile } from '@/platform/files'
import { chooseVideo, type PickedVideo } from '@/platform/media/chooseVideo'

export interface VideoLimits {
  /** How many videos there may be. */
  maxCount?: number
  /** In bytes. */
  maxSize?: number
  /** In seconds. */
  maxDuration?: number
}

/** Lets the teacher film or pick a video; `add` gets it when it may be uploaded. */
export async function chooseHomeworkVideo(
  taken: number,
  add: (video: PickedVideo) => unknown,
  { maxCount = 6, ...limits }: VideoLimits = {},
) {
  if (taken >= maxCount) return toast(`最多只能上传${maxCount}个视频`)

  const choose = async (from: 'camera' | 'album') => {
    const video = await chooseVideo(from)
    if (!video) return
    const refusal = refusalOf(video, limits)
    if (!refusal) return add(video)
    toast(refusal)
    void removeFile(video.path)
  }
  await chooseAction({
    '拍摄（建议时长1分钟以内）': () => choose('camera'),
    '从相册中选择（建议时长 4分钟以内）': () => choose('album'),
  })
}

/** A browser's picker neither limits nor shortens a video. */
export function refusalOf(
  { size, length }: Pick<PickedVideo, 'size' | 'length'>,
  { maxSize = 200 * 1024 * 1024, maxDuration = 300 }: VideoLimits = {},
) {
  if (size > maxSize) return '视频大小不能超过200M'
  // Phones often film a moment longer than they were told to.
  if (Math.floor(length) > maxDuration) return `视频时长不能超过${maxDuration / 60}分钟`
  return undefined
}
