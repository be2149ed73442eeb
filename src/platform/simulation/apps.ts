/** WeChat and Apple's sign-in, simulated by labelled dialogs. Loaded only when one is used. */
import { simulateOtherApp } from '@/platform/appEvents'
import { persistentId, randomId } from '@/platform/deviceIds'
import { askModal } from '@/platform/dialogs'
import { openFilePicker } from '@/platform/fileInput'
import { writeFile } from '@/platform/files'
import { setLaunchArguments } from '@/platform/runtime'
import type { MiniProgram, MiniProgramCard, ShareService } from '@/platform/shareServices'
import { uploadChatFile } from './device'

/** The same at every sign-in. */
const accountId = persistentId('deviceAccountId')
/**
 * The account stays the same, so a repeated sign-in belongs to the same user; the time and the
 * random part make each code a new one.
 */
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

/**
 * Throws unless the answer is 'confirmed', so closing the dialog counts as a refusal and the
 * callers make no code.
 */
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
  // The order follows `MiniProgramVersion`: type 2, for example, gives '体验版'.
  const version = ['正式版', '测试版', '体验版'][type]
  // 'a/b?maxCount=3' gives the page 'a/b' and the query 'maxCount=3'. Without a question mark the
  // query is undefined, which `URLSearchParams` takes as empty.
  const [page, query] = path.split('?')
  const choosesFiles = page === 'package/upload/fileChoose/index'
  // Not awaited: launching returns at once, as `ShareService` declares.
  void simulateOtherApp(async () => {
    const answer = await askModal({
      title: '微信小程序（模拟）',
      content: `将打开${version} ${id}\n${path}`,
      confirmText: choosesFiles ? '选择文件' : '知道了',
      showCancel: choosesFiles,
    })
    // Awaited, so that the callback ends after the launch arguments have been set.
    if (choosesFiles && answer === 'confirmed') await returnFiles(new URLSearchParams(query))
  })
}

async function shareCard({ title, miniProgram }: MiniProgramCard) {
  // Set inside the callback and read once `simulateOtherApp` has finished; it stays false if the
  // dialog is dismissed.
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

/**
 * Files of the phone stand in for those in a chat. The mini program returns them in the app's launch
 * arguments.
 */
async function returnFiles(query: URLSearchParams) {
  // A missing maxCount counts as 0, which lets one file be chosen.
  const files = await openFilePicker({ multiple: Number(query.get('maxCount')) > 1 })
  if (!files.length) return
  // One failed upload makes the whole result a failure, without the files that succeeded.
  const result = await uploadAll(files).then(
    (data) => ({ status: 'success', data }),
    () => ({ status: 'fail', msg: '文件上传失败' }),
  )
  // The uniCode goes back unchanged, also after a failure, as in
  // {"uniCode":"7","status":"fail","msg":"文件上传失败"}.
  setLaunchArguments(JSON.stringify({ uniCode: query.get('uniCode'), ...result }))
}

/**
 * The results keep the order of the files, although the uploads run side by side. Each file is
 * written to 'tmp' first, because the upload takes a path.
 */
const uploadAll = (files: File[]) =>
  Promise.all(
    files.map(async (file) => ({
      url: await uploadChatFile(await writeFile('tmp', file.name, file)),
      name: file.name,
    })),
  )
