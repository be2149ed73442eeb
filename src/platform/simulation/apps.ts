/** WeChat and Apple's sign-in, simulated by labelled dialogs. Loaded only when one is used. */
import { simulateOtherApp } from '@/platform/appEvents'
import { persistentId, randomId } from '@/platform/deviceIds'
import { askModal } from '@/platform/dialogs'
import { setLaunchArguments } from '@/platform/runtime'
import type { MiniProgram, MiniProgramCard, ShareService } from '@/platform/shareServices'
import { chatFile } from './device'

/** The same at every sign-in. */
const accountId = persistentId('deviceAccountId')
const newCode = (kind: 'wx' | 'phone') => `${kind}.${accountId()}.${Date.now()}.${randomId()}`

export async function authorizeWeChat() {
  await confirmAuthorization('微信')
  return { code: newCode('wx') }
}

export async function authorizePhoneNumber() {
  await confirmAuthorization('微信手机号')
  return { code: newCode('phone') }
}

export async function authorizeApple() {
  await confirmAuthorization('Apple')
  return { user: `apple.${accountId()}` }
}

async function confirmAuthorization(provider: string) {
  const answer = await askModal({
    title: `${provider}授权（模拟）`,
    content: `允许使用${provider}账号登录？\n此窗口仅用于开发和测试。`,
    confirmText: '允许',
    cancelText: '拒绝',
  })
  if (answer !== 'confirmed') throw new Error('authorize:fail refused')
}

export const weixin: ShareService = { id: 'weixin', launchMiniProgram, shareCard }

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

/** The launch arguments with which the mini program returns a chosen file. */
function returnSampleFile(query: URLSearchParams) {
  const result = {
    uniCode: query.get('uniCode'),
    status: 'success',
    data: [{ url: chatFile, name: '示例作文.pdf' }],
  }
  setLaunchArguments(JSON.stringify(result))
}
