import { toast } from '@/platform/dialogs'
import { openLayer } from '@/platform/layers'

/** Plays a video in full screen, by its address or the path of a local file. */
export function playVideo(address: string): void {
  openLayer('播放视频', () => import('./VideoPlayer.vue'), { address }).catch(() =>
    toast('视频播放失败'),
  )
}
