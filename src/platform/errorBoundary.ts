import { onErrorCaptured, ref, type App } from 'vue'

/** Vue names the source of an error in words in development, and by its number once built. */
const whileRendering = /^(setup function|render function|component update)$|#runtime-(0|1|15)$/

/**
 * Reports every error of the components within this one. Only an error that leaves a view unbuilt
 * counts as a crash: after one in a tap handler, hook or watcher, the view and what was typed stay.
 */
export function useErrorBoundary() {
  const hasCrashed = ref(false)
  onErrorCaptured((error, _, source) => {
    report(error)
    if (whileRendering.test(source)) hasCrashed.value = true
    return false
  })
  return hasCrashed
}

/**
 * Runs `replaceApp` after a crash that no boundary could contain. Vue cannot remove a view whose
 * update was cut short, so the boundary around it fails as well.
 */
export function handleCrash(app: App, replaceApp: () => void) {
  let hasCrashed = false
  app.config.errorHandler = (error, _, source) => {
    report(error)
    if (hasCrashed || !whileRendering.test(source)) return
    hasCrashed = true
    replaceApp()
  }
}

/** Monitoring forwards what is written to console.error. */
const report = (error: unknown) => console.error(error)
