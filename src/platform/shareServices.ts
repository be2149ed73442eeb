import { simulateOtherApp } from './appEvents'
import { askModal } from './dialogs'
import { deviceInfo, setLaunchArguments } from './runtime'

export const MiniProgramVersion = { released: 0, test: 1, trial: 2 } as const

export interface MiniProgram {
  id: string
  /** Page and query inside the mini program. */
  path: string
  /** A `MiniProgramVersion`. */
  type: number
}

/** How a page of a mini program looks in a chat. */
export interface MiniProgramCard {
  title: string
  imageUrl: string
  miniProgram: MiniProgram & {
    /** Fallback for clients that cannot open mini programs. */
    webUrl: string
  }
}

export interface ShareService {
  id: string
  launchMiniProgram(program: MiniProgram): void
  /** Lets the teacher choose a chat; resolves to whether the card was sent. */
  shareCard(card: MiniProgramCard): Promise<boolean>
}

/**
 * The installed apps that can be shared to; 'weixin' only where WeChat is installed. In a browser a
 * labelled dialog simulates WeChat.
 */
export async function shareServices(): Promise<ShareService[]> {
  if (!deviceInfo().wechatInstalled) return []
  return [{ id: 'weixin', launchMiniProgram, shareCard }]
}

function launchMiniProgram({ id, path, type }: MiniProgram) {
  const version = ['正式版', '测试版', '体验版'][type]
  const [page, query] = path.split('?')
  const choosesFiles = page === 'package/upload/fileChoose/index'
  void simulateOtherApp(async () => {
    const answer = await askModal({
      title: '微信小程序（模拟）',
      content: `将打开${version} ${id}\n${path}`,
      confirmText: choosesFiles ? '选择示例文件' : '知道了',
      showCancel: choosesFiles,
    })
    if (choosesFiles && answer === 'confirmed') returnSampleFile(new URLSearchParams(query))
  })
}

async function shareCard({ title, miniProgram }: MiniProgramCard) {
  let isSent = false
  await simulateOtherApp(async () => {
    const answer = await askModal({
      title: '发送给微信好友（模拟）',
      content: `${title}\n${miniProgram.path}`,
      confirmText: '发送',
    })
    isSent = answer === 'confirmed'
  })
  return isSent
}

/** Simulates the launch arguments with which the mini program returns a chosen file. */
function returnSampleFile(query: URLSearchParams) {
  const url = `${location.origin}/storage/sample.pdf`
  const result = {
    uniCode: query.get('uniCode'),
    status: 'success',
    data: [{ url, name: '示例作文.pdf' }],
  }
  setLaunchArguments(JSON.stringify(result))
}
