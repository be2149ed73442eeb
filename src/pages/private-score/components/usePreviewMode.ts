import { usePreviewGuard } from '@/components/homework/usePreviewGuard'
import { usePage } from '@/platform/pages'

/** The wizard shows how a page will look; what can be done there only tells so. */
export function usePreviewMode() {
  const isPreview = Boolean(usePage().query.previewRole)
  const { refuses, guard } = usePreviewGuard(isPreview)

  const unlessPreview =
    <Args extends unknown[]>(action: (...args: Args) => unknown) =>
    (...args: Args) =>
      void (refuses() || action(...args))

  return { isPreview, unlessPreview, guard }
}
