import { deviceInfo } from '@/platform/runtime'
import { deviceKey } from '@/platform/storage'

const key = deviceKey<boolean>('launchConsent')

/** On Android nothing of the app may run before the teacher has accepted the two agreements. */
export const needsLaunchConsent = () => deviceInfo().platform === 'android' && !key.get()

export const giveLaunchConsent = () => key.set(true)
