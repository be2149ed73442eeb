import { reactive, watch } from 'vue'

/**
 * A page has a dozen popups, and most of them stay closed: each is built when it opens for the first
 * time. Only then it opens, because only what was closed before slides in and takes the keyboard.
 */
export function useLatePopup(show: () => boolean) {
  const popup = reactive({ isBuilt: show(), isOpen: show() })
  watch(show, () => (popup.isBuilt = true))
  watch(show, (open) => (popup.isOpen = open), { flush: 'post' })
  return popup
}
