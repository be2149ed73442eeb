import { deviceInfo } from '@/platform/runtime'
import { storage } from '@/platform/storage'

const key = 'launchConsent'

/** On Android nothing of the app may run before the teacher has accepted the two agreements. */
export const needsLaunchConsent = () => deviceInfo().platform === 'android' && !storage.get(key)

export const giveLaunchConsent = () => storage.set(key, true)
