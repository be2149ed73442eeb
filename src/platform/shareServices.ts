import { askModal } from './dialogs'
import { deviceInfo } from './runtime'

export interface MiniProgram {
  id: string
  /** Page and query inside the mini program. */
  path: string
  /** 0 released, 1 test, 2 trial. */
  type: number
}

export interface ShareService {
  id: string
  launchMiniProgram(program: MiniProgram): void
}

/**
 * The apps on this device that take shares; 'weixin' only where WeChat is installed. In a browser a
 * marked notice stands for WeChat and says what it would open.
 */
export async function shareServices(): Promise<ShareService[]> {
  if (!deviceInfo().wechatInstalled) return []
  return [{ id: 'weixin', launchMiniProgram }]
}

function launchMiniProgram({ id, path, type }: MiniProgram) {
  const version = ['正式版', '测试版', '体验版'][type]
  void askModal({
    title: '微信小程序（模拟）',
    content: `将打开${version} ${id}\n${path}`,
    confirmText: '知道了',
    showCancel: false,
  })
}
