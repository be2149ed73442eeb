/*
 * Mirrors the page stack in the browser's history: one entry for each depth of the stack, plus a
 * spare entry while a sheet or dialog is open on a page.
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

/** The pages of the current history entry; undefined when the entry is not the app's. */
export const recordedPages = () => state()?.pages

export function record(how: 'push' | 'replace', pages: PageAddress[], spare?: boolean) {
  const entry: HistoryState = { pages: pages.map(({ key, address }) => ({ key, address })), spare }
  const { address } = pages[pages.length - 1]
  if (how === 'push') push(entry, address)
  else history.replaceState(entry, '', address)
}

/** Some browsers don't tell the Navigation API of pushed entries: going back by it leaves the app. */
let knowsPushedEntries = true
const currentKey = () => ('navigation' in window ? window.navigation.currentEntry?.key : undefined)

function push(entry: HistoryState, address?: string) {
  const before = currentKey()
  history.pushState(entry, '', address)
  knowsPushedEntries = currentKey() !== before
}

/** Puts the addresses of these pages into the current entry, where it has them differently. */
export function correctAddresses(pages: PageAddress[]) {
  const recorded = recordedPages()!
  const isDifferent = pages.some(({ address }, depth) => address !== recorded[depth].address)
  if (isDifferent) record('replace', pages, isSpareEntry())
}

/** Moves to the history entry that has `depth` pages, without changing what is shown. */
export async function goToDepth(depth: number) {
  const current = () => recordedPages()?.length ?? depth
  // Retried: the user may press back meanwhile, and older browsers go back in an iframe first.
  for (let tries = 0; tries < 5 && current() !== depth; tries += 1) await goBy(depth - current())
}

export async function goToFirstEntry() {
  await goToDepth(1)
  await dropSpareEntry()
}

export const isSpareEntry = () => Boolean(state()?.spare)

/**
 * The back button consumes this entry when it closes a sheet or dialog. Without it, a quick second
 * press would go back one page too far, or leave the app.
 */
export function keepSpareEntry() {
  if (!isSpareEntry()) push({ ...state()!, spare: true })
}

/**
 * Goes forward to the spare entry after a back press. Pushing a new one does not work: browsers
 * skip all entries of a site that answers the back button with `pushState`.
 */
export async function returnToSpareEntry() {
  if (!isSpareEntry()) await goBy(1)
}

export async function dropSpareEntry() {
  const depth = recordedPages()?.length
  // The move ends further back if the user presses back at the same moment.
  if (isSpareEntry()) await goBy(-1, () => recordedPages()?.length === depth)
}

/** The history move that the app itself has requested. */
let pendingMove: { end: () => void; endedAsRequested: () => boolean } | undefined

async function goBy(steps: number, endedAsRequested = () => true) {
  await new Promise<void>((end) => {
    pendingMove = { end, endedAsRequested }
    move(steps, end)
  })
  pendingMove = undefined
}

/** Whether a `popstate` completes the app's own move, as opposed to a press by the user. */
export function completesOwnMove(): boolean {
  pendingMove?.end()
  return pendingMove?.endedAsRequested() ?? false
}

function move(steps: number, giveUp: () => void) {
  if (!('navigation' in window) || !knowsPushedEntries) {
    // A browser that has discarded its history never fires `popstate`.
    setTimeout(giveUp, 1000)
    return history.go(steps)
  }
  // The Navigation API skips entries added by iframes, and shows where the history ends.
  const { navigation } = window
  const entries = navigation.entries()
  const { index } = navigation.currentEntry!
  const target = Math.min(Math.max(0, index + steps), entries.length - 1)
  if (target === index) return giveUp()
  // This API reports failure, so the timeout can be long: a late move would look like a press.
  setTimeout(giveUp, 5000)
  const { committed, finished } = navigation.traverseTo(entries[target].key)
  committed?.catch(giveUp)
  finished?.catch(() => {})
}
