import { listFiles, removeFile } from '@/platform/files'
import { deviceInfo } from '@/platform/runtime'

export const isDesktop = () => ['windows', 'mac'].includes(deviceInfo().platform)

/** Saved files serve only one run of the app. What cannot be removed goes the next time. */
export async function clearSavedFiles(): Promise<void> {
  const paths = await listFiles('saved').catch(() => [])
  await Promise.allSettled(paths.map(removeFile))
}
