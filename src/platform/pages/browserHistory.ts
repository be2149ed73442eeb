/*
 * The browser's history holds the list of open pages, one entry for each depth of the stack, and
 * a spare one for a page that has a sheet or a question lying on it.
 */
export interface PageAddress {
  key: string
  address: string
}

interface HistoryState {
  pages: PageAddress[]
  /** A second entry for the page: see `keepSpareEntry`. */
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

export async function travelToFirstEntry() {
  await travelToDepth(1)
  await dropSpareEntry()
}

export const isSpareEntry = () => Boolean(state()?.spare)

/**
 * The back button uses this entry up when it closes what lies on a page. Were it to leave the page's
 * own entry, a quick second press would go one page too far, or out of the app.
 */
export function keepSpareEntry() {
  if (!isSpareEntry()) history.pushState({ ...state(), spare: true }, '')
}

/**
 * Right after the back button has left it. A new one won't do: browsers pass over all entries of an
 * app that answers the back button by adding one.
 */
export async function returnToSpareEntry() {
  if (!isSpareEntry()) await travel(1)
}

export async function dropSpareEntry() {
  const depth = recordedPages()?.length
  // It ends further back if the teacher presses back in the same moment.
  if (isSpareEntry()) await travel(-1, () => recordedPages()?.length === depth)
}

/** The move that the app has asked the browser for. */
let underWay: { end: () => void; isAsAsked: () => boolean } | undefined

async function travel(steps: number, isAsAsked = () => true) {
  await new Promise<void>((end) => {
    underWay = { end, isAsAsked }
    move(steps, end)
  })
  underWay = undefined
}

/** Whether a `popstate` was the end of such a move, and none of the teacher's. */
export function endsTravel(): boolean {
  underWay?.end()
  return underWay?.isAsAsked() ?? false
}

function move(steps: number, giveUp: () => void) {
  if (!('navigation' in window)) {
    // A browser that has dropped its history never answers; the app must go on all the same.
    setTimeout(giveUp, 1000)
    return history.go(steps)
  }
  // Skips what web pages in frames have added, and stops at the ends of what the browser has kept.
  const { navigation } = window
  const entries = navigation.entries()
  const { index } = navigation.currentEntry!
  const target = Math.min(Math.max(0, index + steps), entries.length - 1)
  if (target === index) return giveUp()
  // This one says when it can't. A slow phone gets its time: a late answer would pass for a press.
  setTimeout(giveUp, 5000)
  const { committed, finished } = navigation.traverseTo(entries[target].key)
  committed?.catch(giveUp)
  finished?.catch(() => {})
}
