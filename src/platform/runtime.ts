import { simulatedDevice, type platformKinds } from './simulation/device'

/** The device and the running app. */
export type PlatformKind = (typeof platformKinds)[number] | 'other'

export interface DeviceInfo {
  platform: PlatformKind
  model: string
  /** Name and, where the browser tells it, version of the operating system. */
  system: string
  /** The app can use WeChat's sign-in, chats and mini programs. A browser cannot. */
  wechatInstalled: boolean
  /** The app can use the device's Apple account. A browser cannot. */
  hasAppleSignIn: boolean
}

const systemNames = { android: 'Android', ios: 'iOS', windows: 'Windows', mac: 'macOS' }

export function deviceInfo(): DeviceInfo {
  const choice = simulatedDevice()
  const real = realDevice()
  const device =
    choice?.platform && choice.platform !== real.platform
      ? {
          platform: choice.platform,
          model: choice.platform === 'ios' ? 'iPhone' : '',
          system: systemNames[choice.platform],
        }
      : real
  return {
    ...device,
    model: choice?.model ?? device.model,
    wechatInstalled: choice?.wechat ?? false,
    hasAppleSignIn: choice !== undefined && device.platform === 'ios',
  }
}

function realDevice(): Pick<DeviceInfo, 'platform' | 'model' | 'system'> {
  const agent = navigator.userAgent
  const version = (pattern: RegExp) => agent.match(pattern)?.[1]?.replaceAll('_', '.') ?? ''
  const device = (platform: keyof typeof systemNames, model: string, pattern: RegExp) => ({
    platform,
    model,
    system: `${systemNames[platform]} ${version(pattern)}`.trim(),
  })
  if (/iPhone|iPod/.test(agent)) return device('ios', 'iPhone', /OS ([\d_]+)/)
  // An iPad identifies itself as a Mac, but no Mac has a touch screen.
  if (/iPad/.test(agent) || (/Macintosh/.test(agent) && navigator.maxTouchPoints > 1)) {
    return device('ios', 'iPad', /CPU OS ([\d_]+)/)
  }
  if (/Android/.test(agent)) {
    const model = agent.match(/Android [^;)]*; ([^;)]+?)(?: Build\/[^;)]*)?[;)]/)?.[1] ?? ''
    return device('android', model, /Android ([\d.]+)/)
  }
  if (/Macintosh/.test(agent)) return device('mac', 'Mac', /Mac OS X ([\d_.]+)/)
  if (/Windows/.test(agent)) return device('windows', '', /Windows NT ([\d.]+)/)
  // Such as a phone with HarmonyOS, or an Android tablet that asks for pages for computers.
  return { platform: 'other', model: '', system: navigator.platform }
}

export const isDesktop = () => ['windows', 'mac'].includes(deviceInfo().platform)

export interface AppVersion {
  name: string
  /** Grows with every release; the update check compares it. */
  code: number
}

let installed: AppVersion = { name: '', code: 0 }

/** Called once at start-up. */
export function setAppVersion(version: AppVersion): void {
  installed = version
}

export function appVersion(): AppVersion {
  return { ...installed, code: simulatedDevice()?.version ?? installed.code }
}

let launchArgs = ''

/** The arguments that another app passed when it brought this one to the front; often empty. */
export const launchArguments = () => launchArgs

/** Call this once the arguments have been handled. */
export const clearLaunchArguments = () => setLaunchArguments('')

/** Used by the simulated apps, such as WeChat. */
export function setLaunchArguments(text: string): void {
  launchArgs = text
}

/** The number on the app's icon; only an installed app has one. */
export function setBadge(count: number): void {
  const done = count > 0 ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.()
  done?.catch(() => {})
}

/** Opens an address outside the app: in the browser, or in the app that its scheme belongs to. */
export function openExternal(url: string): void {
  const { protocol } = new URL(url, location.href)
  if (protocol === 'https:' || protocol === 'http:') window.open(url, '_blank', 'noopener')
  // These schemes would run or show their content with the app's own origin.
  else if (/^(javascript|data|blob):$/.test(protocol)) console.warn('runtime: address not opened')
  else location.assign(url)
}

/** A browser closes only an installed app's window; elsewhere a blank page is left. */
export function quitApp(): void {
  window.close()
  location.replace('about:blank')
}
