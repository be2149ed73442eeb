/**
 * Reads the connection from the browser. Being offline wins over all else; a cellular connection
 * is named by its effective type, such as '4g', other types by themselves, and a missing type
 * gives 'unknown'.
 */
interface Connection extends EventTarget {
  type?: string
  effectiveType?: string
}

const connection = () => (navigator as Navigator & { connection?: Connection }).connection

function current(): string {
  if (!navigator.onLine) return 'none'
  const { type, effectiveType } = connection() ?? {}
  return (type === 'cellular' ? effectiveType : type) ?? 'unknown'
}

/** 'none' when offline, else 'wifi', '4g' and the like, or 'unknown' where the browser does not tell. */
export const networkType = async () => current()

export function onNetworkChange(
  handler: (state: { isConnected: boolean; networkType: string }) => void,
): () => void {
  const listener = () => handler({ isConnected: navigator.onLine, networkType: current() })
  const sources: Array<[EventTarget | undefined, string]> = [
    [window, 'online'],
    [window, 'offline'],
    [connection(), 'change'],
  ]
  // Removal needs these same targets and this same `listener`, so both are kept in the closure.
  for (const [source, name] of sources) source?.addEventListener(name, listener)
  return () => {
    for (const [source, name] of sources) source?.removeEventListener(name, listener)
  }
}
