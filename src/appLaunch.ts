import { pushUrl } from './config/settings'
import type {} from './api/failure'
import { appEvents, onAppHide, onAppShow } from './platform/appEvents'
import { layersClosed } from './platform/layers'
import { networkType, onNetworkChange } from './platform/network'
import { openPage } from './platform/pages'
import { push } from './platform/push'
import { deviceInfo, setBadge } from './platform/runtime'
import { loadGlobalFonts } from './utils/app/fontUtil'
import { checkAppUpdate } from './utils/app/updateUtils'

declare module '@/platform/appEvents' {
  interface AppEvents {
    networkRecovered: void
  }
}

/** Runs once, before the first page opens. */
export function onLaunch() {
  listenToPush()
  // Delayed, so that the fonts do not compete with the first page.
  setTimeout(loadGlobalFonts, 500)
  void checkAppUpdate()
  if (deviceInfo().platform === 'ios') initNetworkListener()
  clearBadge()
  onAppShow(clearBadge)
  reloadAfterAbsence()
}

const clearBadge = () => setBadge(0)

/** In milliseconds. */
const longAbsence = 10 * 60_000

/** The app may return days later: pupils have handed in, homework has closed. */
function reloadAfterAbsence() {
  let hiddenSince = Infinity
  onAppHide(() => (hiddenSince = Math.min(hiddenSince, Date.now())))
  function reload() {
    // A phone that has just woken up may still be without a network.
    if (document.hidden || !navigator.onLine) return
    const wasLong = Date.now() - hiddenSince > longAbsence
    hiddenSince = Infinity
    if (wasLong) appEvents.emit('listsOutdated')
  }
  onAppShow(reload)
  onNetworkChange(reload)
}

function listenToPush() {
  push.onReceive(({ content, title, payload: sent }) => {
    const payload = readPayload(sent)
    push.notify(content, payload, title || titleOf(payload))
  })
  push.onClick(async ({ payload }) => {
    // Beneath the camera, nobody would see the page.
    await layersClosed()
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
