import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'

/** The wizard shows how a page will look; what can be done there only tells so. */
export function usePreviewMode() {
  const isPreview = Boolean(usePage().query.previewRole)

  const unlessPreview =
    <Args extends unknown[]>(action: (...args: Args) => unknown) =>
    (...args: Args) =>
      void (isPreview ? toast('预览模式下不可操作') : action(...args))

  return { isPreview, unlessPreview }
}
