import { getVersion, type VersionInfo } from '@/api/account/auth'
import { appStoreUrl } from '@/config/settings'
import { askModal, toast, withLoading, type ModalOptions } from '@/platform/dialogs'
import { findNewerRelease, mayRestart, restartApp } from '@/platform/release'
import { appVersion, deviceInfo, openExternal, type PlatformKind } from '@/platform/runtime'
import { deviceKey } from '@/platform/storage'

/** Offers a newer version, if there is one. A failed check is not shown to the teacher. */
export async function checkAppUpdate(): Promise<void> {
  try {
    const versions = await getVersion()
    await offers[newestUpdate(versions, deviceInfo().platform, appVersion().code)](versions)
  } catch (error) {
    console.warn('检查更新失败', error)
  }
}

/** At most one update is offered: a full update takes precedence over a hot update. */
export function newestUpdate(
  { iosVersion = 0, version = 0, wgtVersion = 0, wgtFileUrl }: VersionInfo,
  platform: PlatformKind,
  installed: number,
): keyof typeof offers {
  if (platform === 'ios' && installed < iosVersion) return 'store'
  if (platform === 'android' && installed < version) return 'package'
  return wgtFileUrl && installed < wgtVersion ? 'resources' : 'none'
}

const offers = {
  none: async () => {},

  async store({ iosVersion = 0 }: VersionInfo) {
    const isWanted = await offerOnce(iosVersion, {
      title: '发现新版本',
      content: '新版本已发布，请前往App Store获取最新功能和体验优化',
      confirmText: '去更新',
    })
    if (isWanted) openExternal(appStoreUrl)
  },

  async package({ version = 0, apkInfo }: VersionInfo) {
    const isWanted = await offerOnce(version, {
      title: `发现新版本 v${apkInfo?.versionName ?? ''}`,
      content: '新版本已发布，建议立即更新以获得更好的使用体验和最新功能',
      confirmText: '立即更新',
    })
    if (!isWanted || !apkInfo?.fileUrl) return
    // The phone downloads the package, verifies its signature and asks before installing it.
    if (isSecure(apkInfo.fileUrl)) openExternal(apkInfo.fileUrl)
    else toast('下载失败')
  },

  async resources({ wgtFileUrl = '', wgtVersion = 0 }: VersionInfo) {
    // The service may announce a package before the app's host has that release.
    if ((await findNewerRelease()) !== 'newer') return
    const answer = await askModal({
      title: '发现新版本',
      content: '发现新的热更新包，建议立即更新以获得更好的体验',
      confirmText: '立即更新',
    })
    if (answer === 'confirmed') await installWgtUpdate(wgtFileUrl, wgtVersion)
  },
}

const offeredKey = deviceKey<number>('offeredVersion')

/**
 * A full update installs beside the browser, where this app stays as old as it is. So each one is
 * offered once only, and can be refused even when the service forces it.
 */
async function offerOnce(version: number, question: ModalOptions): Promise<boolean> {
  if (offeredKey.get() === version) return false
  const answer = await askModal(question)
  offeredKey.set(version)
  return answer === 'confirmed'
}

const isSecure = (url: string) => /^https:\/\//i.test(url)

/**
 * Installs a hot update, which takes effect at the next start. `url` is the package for phones; a
 * browser fetches the app again from its own origin instead.
 */
export async function installWgtUpdate(url: string, version: number): Promise<void> {
  if (!isSecure(url)) return toast('下载失败')
  const result = await withLoading('正在下载更新...', findNewerRelease)
  if (result !== 'newer') console.warn(`更新 ${version} 未完成：${result}`)
  if (result === 'none') return toast('当前已是最新版本')
  if (result === 'offline') return toast('下载失败')
  if (result === 'unavailable') return toast('下载失败，请稍后重试')
  if (result === 'rejected') {
    await askModal({
      title: '更新失败',
      content: '安装更新包时出现错误，请稍后重试：收到的内容不是本应用',
      showCancel: false,
    })
    return
  }
  const answer = await askModal({
    title: '更新完成',
    content: '是否立即重启应用？',
    confirmText: '立即重启',
    cancelText: '稍后',
  })
  if (answer === 'confirmed' && (await mayRestart())) await restartApp()
}
