/**
 * Another device and its apps, simulated for development. Some rules differ between devices: an
 * address such as `/?device=ios,wechat,model:iPad,version:400` opens the app as on that one. All parts
 * are optional: the platform (android, ios, windows, mac), `wechat` for a device with WeChat
 * installed, the model name and the installed version code. The choice lasts for this browser tab
 * (sessionStorage 'device'); an empty `?device=` clears it.
 */
export const platformKinds = ['android', 'ios', 'windows', 'mac'] as const

export interface SimulatedDevice {
  platform?: (typeof platformKinds)[number]
  wechat?: boolean
  model?: string
  version?: number
}

let isAllowed = false
/** Uploads a file of the phone, as the mini program does with a file from a chat. */
export let uploadChatFile: (path: string) => Promise<string> = async () => ''

/**
 * Called once at start-up, before the first page replaces the URL. Simulated apps sign in with
 * invented accounts, so this is only for a service that expects them.
 */
export function setSimulation(allowed: boolean, upload = uploadChatFile): void {
  isAllowed = allowed
  uploadChatFile = upload
  const choice = new URLSearchParams(location.search).get('device')
  if (!allowed || choice === null) return
  try {
    sessionStorage.setItem('device', choice)
  } catch {
    console.warn('simulation: without session storage no other device can be chosen')
  }
}

/** Undefined where nothing may be simulated. */
export function simulatedDevice(): SimulatedDevice | undefined {
  if (!isAllowed) return undefined
  let words: string[] = []
  try {
    words = (sessionStorage.getItem('device') ?? '').split(',').map((word) => word.trim())
  } catch {
    // Without session storage the real device is used.
  }
  const named = (name: string) =>
    words.find((word) => word.startsWith(`${name}:`))?.slice(name.length + 1)
  return {
    platform: platformKinds.find((kind) => words.includes(kind)),
    wechat: words.includes('wechat'),
    model: named('model'),
    version: Number(named('version')) || undefined,
  }
}
