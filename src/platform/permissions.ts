import { askModal } from './dialogs'

export type PermissionName = 'camera' | 'microphone' | 'notifications'

/** Kept up to date by the browser. Some know no such permissions, or say 'prompt' for ever. */
const states: Partial<Record<PermissionName, PermissionStatus>> = {}
const grantedBefore = new Set<PermissionName>()

function knownState(name: PermissionName): PermissionState {
  const state = states[name]?.state ?? 'prompt'
  return state === 'prompt' && grantedBefore.has(name) ? 'granted' : state
}

/** What the teacher has decided so far; 'prompt' also where nobody knows. */
export async function permissionState(name: PermissionName): Promise<PermissionState> {
  try {
    states[name] ??= await navigator.permissions.query({ name })
  } catch {
    // What this run of the app has seen must do.
  }
  return knownState(name)
}

/** Lets the browser ask the teacher. 'prompt': not this time; 'denied': it will not ask again. */
export async function requestPermission(name: PermissionName): Promise<PermissionState> {
  if ((await permissionState(name)) === 'granted') return 'granted'
  const answer = name === 'notifications' ? await askToNotify() : await tryDevice(name)
  if (answer === 'granted') grantedBefore.add(name)
  return answer
}

async function askToNotify(): Promise<PermissionState> {
  const answer = await Notification.requestPermission()
  return answer === 'default' ? 'prompt' : answer
}

async function tryDevice(name: 'camera' | 'microphone'): Promise<PermissionState> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia({
      audio: name === 'microphone',
      video: name === 'camera',
    })
    stream.getTracks().forEach((track) => track.stop())
  } catch (error) {
    // A device that is missing or busy is no matter of permission: whoever opens it will say so.
    if ((error as DOMException).name !== 'NotAllowedError') return 'granted'
    const state = await permissionState(name)
    // The browser may, but the phone's own settings forbid it.
    return state === 'granted' ? 'denied' : state
  }
  return 'granted'
}

/** Whether the camera may be used now, without asking anybody. */
export const judgeCameraPermission = (): boolean => knownState('camera') === 'granted'

export const requestCameraPermission = async (): Promise<boolean> =>
  (await requestPermission('camera')) === 'granted'

/** In a browser the teacher hands over single pictures; that needs no permission. */
export const requestAlbumPermission = async (): Promise<boolean> => true

/** A web page cannot open the settings, but it can say where they are. */
export async function gotoAppPermissionSetting(): Promise<void> {
  await askModal({
    title: '如何开启权限',
    content: '请在浏览器的网站设置中，允许本应用使用相机和麦克风，然后返回重试。',
    confirmText: '知道了',
    showCancel: false,
  })
}
