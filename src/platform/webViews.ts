type Call = (name: string, value: unknown) => boolean

/** The web views of all open pages by their ids, the latest last. */
const open = new Map<string, Call>()

export function addWebView(id: string, call: Call): () => void {
  open.set(id, call)
  return () => open.delete(id)
}

/** Calls a function of every open web page that has one of this name, and first that of `firstId`. */
export function callWebViews(name: string, value: unknown, firstId?: string) {
  const isFirst = ([id]: [string, Call]) => Number(id === firstId)
  for (const [, call] of [...open].sort((a, b) => isFirst(b) - isFirst(a))) {
    try {
      call(name, value)
    } catch (error) {
      console.warn(error)
    }
  }
}
