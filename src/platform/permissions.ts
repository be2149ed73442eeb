import { askModal } from './dialogs'

export type PermissionName = 'camera' | 'microphone' | 'notifications' | 'geolocation'

/** Live objects from the Permissions API. Some browsers lack them, or always report 'prompt'. */
const states: Partial<Record<PermissionName, PermissionStatus>> = {}
const grantedBefore = new Set<PermissionName>()

function knownState(name: PermissionName): PermissionState {
  const state = states[name]?.state ?? 'prompt'
  return state === 'prompt' && grantedBefore.has(name) ? 'granted' : state
}

/** The current permission state; 'prompt' also when it is unknown. */
export async function permissionState(name: PermissionName): Promise<PermissionState> {
  try {
    states[name] ??= await navigator.permissions.query({ name })
  } catch {
    // Unsupported: fall back to what was granted since the app started.
  }
  return knownState(name)
}

/** Shows the browser's prompt. 'prompt': dismissed; 'denied': the browser will not ask again. */
export async function requestPermission(name: PermissionName): Promise<PermissionState> {
  if ((await permissionState(name)) === 'granted') return 'granted'
  const answer = name === 'notifications' ? await requestNotifications() : await tryDevice(name)
  if (answer === 'granted') grantedBefore.add(name)
  return answer
}

async function requestNotifications(): Promise<PermissionState> {
  // An iPhone has them only in apps on the home screen.
  if (typeof Notification === 'undefined') return 'denied'
  const answer = await Notification.requestPermission()
  return answer === 'default' ? 'prompt' : answer
}

async function tryDevice(name: Exclude<PermissionName, 'notifications'>): Promise<PermissionState> {
  try {
    if (name === 'geolocation') await locate()
    else {
      const devices = { audio: name === 'microphone', video: name === 'camera' }
      const stream = await navigator.mediaDevices.getUserMedia(devices)
      stream.getTracks().forEach((track) => track.stop())
    }
  } catch (error) {
    // A missing or busy device is not a permission problem; opening it will report that.
    if ((error as DOMException).name !== 'NotAllowedError') return 'granted'
    const state = await permissionState(name)
    // Granted in the browser but still refused: the phone's own settings forbid it.
    return state === 'granted' ? 'denied' : state
  }
  return 'granted'
}

/** Fails only when it is refused: that there is no signal is another matter. */
const locate = () =>
  new Promise<void>((resolve, reject) =>
    navigator.geolocation.getCurrentPosition(
      () => resolve(),
      ({ code }) => (code === 1 ? reject(new DOMException('', 'NotAllowedError')) : resolve()),
    ),
  )

/** Whether the camera permission is already granted; never prompts. */
export const judgeCameraPermission = (): boolean => knownState('camera') === 'granted'

export const requestCameraPermission = async (): Promise<boolean> =>
  (await requestPermission('camera')) === 'granted'

/** A web page cannot open the settings, but it can say where they are. */
export async function gotoAppPermissionSetting(): Promise<void> {
  await askModal({
    title: '如何开启权限',
    content: '请在浏览器的网站设置中，允许本应用使用相机和麦克风，然后返回重试。',
    confirmText: '知道了',
    showCancel: false,
  })
}
