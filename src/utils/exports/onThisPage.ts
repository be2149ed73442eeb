import { watch } from 'vue'
import { hideLoading } from '@/platform/dialogs'
import { topPage } from '@/platform/pages'

/**
 * Runs an export for the page on which the teacher asks for it. Once she has left that page, the
 * notice no longer covers the next one, and `isHere` says that nothing else may.
 */
export async function onThisPage<T>(run: (isHere: () => boolean) => Promise<T>): Promise<T> {
  const page = topPage()
  const isHere = () => topPage() === page
  const stop = watch(topPage, hideLoading, { once: true })
  try {
    return await run(isHere)
  } finally {
    stop()
    if (isHere()) hideLoading()
  }
}
