import { pushUrl } from './config/settings'
import { appEvents, onAppShow } from './platform/appEvents'
import { networkType, onNetworkChange } from './platform/network'
import { openPage } from './platform/pages'
import { push } from './platform/push'
import { deviceInfo, setBadge } from './platform/runtime'
import { loadGlobalFonts } from './utils/app/fontUtil'
import { removeOutdatedStorage } from './utils/app/outdatedStorage'
import { checkAppUpdate } from './utils/app/updateUtils'

declare module '@/platform/appEvents' {
  interface AppEvents {
    networkRecovered: void
  }
}

/** Runs once, before the first page opens. */
export function onLaunch() {
  removeOutdatedStorage()
  listenToPush()
  // Delayed, so that the fonts do not compete with the first page.
  setTimeout(loadGlobalFonts, 500)
  void checkAppUpdate()
  if (deviceInfo().platform === 'ios') initNetworkListener()
  clearBadge()
  onAppShow(clearBadge)
}

const clearBadge = () => setBadge(0)

function listenToPush() {
  push.onReceive(({ content, title, payload: sent }) => {
    const payload = readPayload(sent)
    push.notify(content, payload, title || titleOf(payload))
  })
  push.onClick(({ payload }) => {
    // The payload is a page address; an address unknown to this version is ignored.
    if (payload) openPage(String(payload)).catch(() => {})
  })
  push.connect(pushUrl)
}

/** A payload may come as JSON text. */
function readPayload(payload: unknown): unknown {
  if (typeof payload !== 'string') return payload
  try {
    return JSON.parse(payload)
  } catch {
    return payload
  }
}

const titleOf = (payload: unknown) => (payload as { title?: string } | null)?.title || ''

/** Announces `networkRecovered` half a second after a lost connection has come back. */
export function initNetworkListener() {
  let lastNetworkConnected = true
  void networkType().then((type) => (lastNetworkConnected = type !== 'none'))
  onNetworkChange(({ isConnected }) => {
    if (isConnected && !lastNetworkConnected) {
      setTimeout(() => appEvents.emit('networkRecovered'), 500)
    }
    lastNetworkConnected = isConnected
  })
}
