import { toast } from '@/platform/dialogs'

/** In a preview, most of the page only shows what will be there. */
export function usePreviewGuard(isPreview: boolean) {
  /** Whether a tap must do nothing, which it then says. */
  function refuses(): boolean {
    if (isPreview) toast('预览模式下不可操作')
    return isPreview
  }

  /** For a part of the page where all taps are refused; it can't be typed into either. */
  const guard = isPreview && {
    onMousedownCapture: (event: Event) => event.preventDefault(),
    onClickCapture(event: Event) {
      event.stopPropagation()
      refuses()
    },
  }

  return { refuses, guard: guard || undefined }
}
