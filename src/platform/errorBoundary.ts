import { onErrorCaptured, ref } from 'vue'

/** Vue names the source of an error in words in development, and by its number once built. */
const whileRendering = /^(setup function|render function|component update)$|#runtime-(0|1|15)$/

/**
 * Reports every error of the components within this one. Only an error that leaves a view unbuilt
 * counts as a crash: after one in a tap handler, hook or watcher, the view and what was typed stay.
 */
export function useErrorBoundary() {
  const hasCrashed = ref(false)
  onErrorCaptured((error, _, source) => {
    // Monitoring forwards what is written to console.error.
    console.error(error)
    if (whileRendering.test(source)) hasCrashed.value = true
    return false
  })
  return hasCrashed
}
