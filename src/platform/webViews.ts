type Call = (name: string, value: unknown) => boolean

/** The web views of all open pages, the latest last. */
const open = new Set<Call>()

export function addWebView(call: Call): () => void {
  open.add(call)
  return () => open.delete(call)
}

/** Calls a function of every open web page that has one of this name. */
export function callWebViews(name: string, value: unknown) {
  for (const call of open) {
    try {
      call(name, value)
    } catch (error) {
      console.warn(error)
    }
  }
}
