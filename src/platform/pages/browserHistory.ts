/*
 * The browser's history holds the list of open pages, one entry for each depth of the stack.
 */
export interface PageAddress {
  key: string
  address: string
}

interface HistoryState {
  pages: PageAddress[]
  /** A second entry for the first page: see `keepSpareEntry`. */
  spare?: boolean
}

const state = () => history.state as HistoryState | null

/** The pages of the entry that the browser stands on; none where another page of the web does. */
export const recordedPages = () => state()?.pages

export function record(how: 'push' | 'replace', pages: PageAddress[]) {
  const entry: HistoryState = { pages: pages.map(({ key, address }) => ({ key, address })) }
  history[`${how}State`](entry, '', pages[pages.length - 1].address)
}

/** Moves to the entry with so many pages, without changing what is shown. */
export async function travelToDepth(depth: number) {
  const current = () => recordedPages()?.length ?? depth
  // The teacher may press back in the meantime, and older browsers first go back within a frame.
  for (let tries = 0; tries < 5 && current() !== depth; tries += 1) await travel(depth - current())
}

/**
 * On the first page the back button would leave the app, even with a question open. A second entry
 * for that page lets it close the question.
 */
export const keepSpareEntry = () => history.pushState({ ...state(), spare: true }, '')
export const isSpareEntry = () => Boolean(state()?.spare)
export async function dropSpareEntry() {
  if (isSpareEntry()) await travel(-1)
}

let arrived: (() => void) | undefined

async function travel(steps: number) {
  await new Promise<void>((resolve) => {
    arrived = resolve
    move(steps)
    // A browser that has dropped its history never answers; the app must go on all the same.
    setTimeout(resolve, 1000)
  })
  arrived = undefined
}

/** Whether a `popstate` was the end of such a move, and none of the teacher's. */
export function endsTravel(): boolean {
  arrived?.()
  return Boolean(arrived)
}

function move(steps: number) {
  if (!('navigation' in window)) return history.go(steps)
  // Skips what web pages in frames have added, and stops at the ends of what the browser has kept.
  const { navigation } = window
  const entries = navigation.entries()
  const { index } = navigation.currentEntry!
  const target = Math.min(Math.max(0, index + steps), entries.length - 1)
  if (target === index) return arrived?.()
  const { committed, finished } = navigation.traverseTo(entries[target].key)
  committed?.catch(() => {})
  finished?.catch(() => {})
}
