/** App-wide events, and hooks for the app moving to the foreground and background. */
type Handler = (data?: any) => void // eslint-disable-line @typescript-eslint/no-explicit-any

const handlers = new Map<string, Set<Handler>>()

export const appEvents = {
  /** Returns a function that unsubscribes. */
  on(name: string, handler: Handler): () => void {
    const listeners = handlers.get(name) ?? new Set()
    handlers.set(name, listeners.add(handler))
    return () => listeners.delete(handler)
  },

  emit(name: string, data?: unknown): void {
    for (const handler of [...(handlers.get(name) ?? [])]) {
      try {
        handler(data)
      } catch (error) {
        // A listener that throws must not keep the event from the others.
        console.error(`appEvents: a listener of "${name}" failed:`, error)
      }
    }
  },
}

/** Runs at every return to the foreground, not at launch. */
export function onAppShow(handler: () => void): () => void {
  return onVisibility('visible', handler)
}

export function onAppHide(handler: () => void): () => void {
  return onVisibility('hidden', handler)
}

/** Fires the hide and show hooks around a visit to a simulated app, such as WeChat. */
export async function simulateOtherApp(visit: () => Promise<unknown>): Promise<void> {
  const announce = (detail: DocumentVisibilityState) =>
    document.dispatchEvent(new CustomEvent('visibilitychange', { detail }))
  announce('hidden')
  await visit()
  announce('visible')
}

function onVisibility(state: DocumentVisibilityState, handler: () => void): () => void {
  const listener = (event: Event) => {
    const played = (event as CustomEvent<DocumentVisibilityState | undefined>).detail
    if ((played ?? document.visibilityState) === state) handler()
  }
  document.addEventListener('visibilitychange', listener)
  return () => document.removeEventListener('visibilitychange', listener)
}
