/** App-wide events, and hooks for the app moving to the foreground and background. */

/**
 * The payload of each event by its name, `void` for none. Declare an event where it is emitted:
 *
 *   declare module '@/platform/appEvents' {
 *     interface AppEvents {
 *       notePicked: Note
 *     }
 *   }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type
export interface AppEvents {}

type Handler = (data: never) => void

const handlers = new Map<string, Set<Handler>>()

export const appEvents = {
  /** Returns a function that unsubscribes. */
  on<Name extends keyof AppEvents>(
    name: Name,
    handler: (data: AppEvents[Name]) => void,
  ): () => void {
    const listeners = handlers.get(name) ?? new Set()
    handlers.set(name, listeners.add(handler))
    return () => listeners.delete(handler)
  },

  emit<Name extends keyof AppEvents>(
    name: Name,
    ...[data]: AppEvents[Name] extends void ? [] : [data: AppEvents[Name]]
  ): void {
    for (const handler of [...(handlers.get(name) ?? [])]) {
      try {
        handler(data as never)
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
