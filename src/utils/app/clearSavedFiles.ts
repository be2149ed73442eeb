import { listFiles, removeDocuments, removeFile } from '@/platform/files'

/** As long as the service keeps exports, too. */
const exportsLast = 30 * 24 * 60 * 60_000

/**
 * Saved files are needed for only one run of the app, exports for a month. A failed removal is retried
 * next time.
 */
export async function clearSavedFiles(): Promise<void> {
  const paths = await listFiles('saved').catch(() => [])
  await Promise.allSettled([removeDocuments(Date.now() - exportsLast), ...paths.map(removeFile)])
}
