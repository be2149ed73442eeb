import { h, shallowRef, type Component, type FunctionalComponent } from 'vue'

/**
 * Popups of which each opening creates a new one, so that nothing typed, chosen or loaded for an
 * earlier opening shows up in it. Let it open itself once it is mounted.
 */
export function useFreshPopup() {
  /** The one that was opened last. */
  const popup = shallowRef<{ key: number; view: Component; props?: object }>()
  const openPopup = (view: Component, props?: object) =>
    void (popup.value = { key: (popup.value?.key ?? 0) + 1, view, props })

  /** Its place in the template. Whatever is passed to it there goes to the popup. */
  const Popup: FunctionalComponent<Record<string, unknown>> = (passed) => {
    if (!popup.value) return undefined
    const { key, view, props } = popup.value
    return h(view, { ...passed, ...props, key })
  }

  return { Popup, popup, openPopup }
}
