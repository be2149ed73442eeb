import { listFiles, removeFile } from '@/platform/files'

/** Saved files are needed for only one run of the app. A failed removal is retried next time. */
export async function clearSavedFiles(): Promise<void> {
  const paths = await listFiles('saved').catch(() => [])
  await Promise.allSettled(paths.map(removeFile))
}
