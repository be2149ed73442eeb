import { shallowRef, type Component } from 'vue'

/**
 * The popup that was opened last. Each opening creates a new one, so that nothing typed, chosen or
 * loaded for an earlier opening shows up in it. Render it with `key`, and let it open itself once it
 * is mounted.
 */
export function useFreshPopup() {
  const popup = shallowRef<{ key: number; view: Component; props?: object }>()
  const openPopup = (view: Component, props?: object) =>
    void (popup.value = { key: (popup.value?.key ?? 0) + 1, view, props })
  return { popup, openPopup }
}
