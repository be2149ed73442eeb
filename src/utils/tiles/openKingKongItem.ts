import type { KingKongItem } from '@/api/home/home'
import { openPage, relaunch } from '@/platform/pages'
import { MiniProgramVersion } from '@/platform/shareServices'
import { useUserStore } from '@/stores/modules/user'
import { openAgent } from './openAgent'
import { openMiniProgram } from '@/utils/sharing/openMiniProgram'
import { askForSession, withSessionToken } from '@/utils/account/sessionToken'

/** Where an entry is shown: as a tile on a page (it can open that page's popups) or in a popup. */
export type KingKongMode = 'tile' | 'popup'

/** The popups that a tile can open on its page, keyed by the service's names for them. */
export type PagePopups = Record<string, () => unknown>

const jumpTypes = ['Native', 'Webview', 'Custom', 'MiniProgram'] as const

/**
 * Opens an entry's target. Resolves to false, having done nothing, when a field that its `jumpType`
 * needs is missing.
 */
export async function openKingKongItem(
  item: KingKongItem,
  mode: KingKongMode,
  popups: PagePopups = {},
): Promise<boolean> {
  if (!useUserStore().isLogin && !(mode === 'popup' && needsNoSession(item))) {
    await openPage('/pages/login/index')
    return true
  }
  const { agentId, customUrl, name } = item
  // In a popup, `jumpType` is case-insensitive.
  const normalized = (type?: string | null) => (mode === 'popup' ? type?.toLowerCase() : type)
  switch (jumpTypes.find((type) => normalized(type) === normalized(item.jumpType))) {
    case 'Native':
      return openNative(item, mode, popups)
    case 'Webview':
      if (!agentId) return false
      await openAgent(agentId, name)
      return true
    case 'Custom': {
      if (!customUrl) return false
      const address = encodeURIComponent(askForSession(customUrl))
      await openPage(`/pages/h5/h5?toUrl=${address}`)
      return true
    }
    case 'MiniProgram':
      return openMiniProgramItem(item)
    default:
      return false
  }
}

/** The page that a tap on the entry will most likely open, for preloading; '' when unknown. */
export function pageOfKingKongItem(item: KingKongItem): string {
  if (!useUserStore().isLogin) return '/pages/login/index'
  return item.jumpType?.toLowerCase() === 'native' ? nativeAddress(item) : ''
}

const needsNoSession = ({ appNativeUrl, nativeUrl, ...item }: KingKongItem) =>
  [appNativeUrl, nativeUrl].includes('/pages/agent/index') ||
  (item.jumpType === 'MiniProgram' && !item.miniProgramWithToken)

async function openNative(item: KingKongItem, mode: KingKongMode, popups: PagePopups) {
  const address = nativeAddress(item)
  if (mode === 'tile') {
    const named = item.nativeParams?.find(({ key }) => key === 'popupRef')?.value
    if (named && Object.hasOwn(popups, named)) {
      await popups[named]()
      return true
    }
    if (address && queryOf(item).includes('reLaunch=true')) {
      await relaunch(address)
      return true
    }
  }
  if (address) await openPage(address)
  return Boolean(address)
}

/** The app's own pages already have the session, so no token is added. */
function nativeAddress(item: KingKongItem): string {
  if (!item.appNativeUrl) return ''
  const page = item.appNativeUrl
    .replace(/^\/package\//, '/pages/')
    .replace(/^\/pages\/upload\/index$/, '/pages/zw/upload/index')
  const query = queryOf(item)
  return query ? `${page}${page.includes('?') ? '&' : '?'}${query}` : page
}

const queryOf = ({ appNativeParams }: KingKongItem) =>
  (appNativeParams ?? [])
    .filter(({ key }) => key)
    .map(({ key, value }) => `${key}=${queryValue(value ?? '')}`)
    .join('&')

/** Values stay unencoded, unless they contain a character that would break the query. */
const queryValue = (value: string) => (/[?&#]/.test(value) ? encodeURIComponent(value) : value)

async function openMiniProgramItem(item: KingKongItem) {
  const { miniProgramOriginalId: id, miniProgramPath: path, miniProgramType: type } = item
  if (!id || !path) return false
  const address = item.miniProgramWithToken === false ? path : withSessionToken(path)
  await openMiniProgram(id, address, type ?? MiniProgramVersion.released)
  return true
}
