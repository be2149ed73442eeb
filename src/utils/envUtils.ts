import { listFiles, removeFile } from '@/platform/files'
import { goBackOrHome } from '@/platform/pages'
import { deviceInfo } from '@/platform/runtime'

export const isDesktop = () => ['windows', 'mac'].includes(deviceInfo().platform)

/** For pages that may have been opened on their own, without a page to go back to. */
export const navigateBackOrHome = goBackOrHome

/** Saved files serve only one run of the app. What cannot be removed goes the next time. */
export async function clearSavedFiles(): Promise<void> {
  const paths = await listFiles('saved').catch(() => [])
  await Promise.allSettled(paths.map(removeFile))
}
