import { reactive, watch } from 'vue'

/**
 * Mounts a popup when it is first opened, because most of a page's popups never are. `isOpen`
 * follows one render later: only a popup that mounts closed animates in and takes the focus.
 */
export function useLazyPopup(show: () => boolean) {
  const popup = reactive({ isMounted: show(), isOpen: show() })
  watch(show, () => (popup.isMounted = true))
  watch(show, (open) => (popup.isOpen = open), { flush: 'post' })
  return popup
}
