import { nextTick, ref, shallowReactive, watch } from 'vue'
import { onAppHide, onAppShow } from '@/platform/appEvents'
import { toast } from '@/platform/dialogs'
import { parseAddress } from './address'
import { closeTopLayer, hasLayer } from './backButton'
import {
  correctAddresses,
  dropSpareEntry,
  completesOwnMove,
  isSpareEntry,
  keepSpareEntry,
  record,
  recordedPages,
  returnToSpareEntry,
  goToDepth,
  goToFirstEntry,
} from './browserHistory'
import { createChannel, type ChannelEnd } from './channel'
import { createHooks } from './hooks'
import type { ChannelToPage, PageListeners } from './messages'
import type { OpenPage, PageRoute, PageTable } from './types'
import { loadView, setViewLoader } from './views'

/*
 * The stack of open pages. The browser's history holds the same list, so back, forward and reload
 * are one operation: making the stack match that list.
 */

interface OpenOptions<Address> {
  on?: NoInfer<PageListeners<Address>>
}

export const stack = shallowReactive<OpenPage[]>([])
/** Tab pages stay mounted while another tab is shown. */
export const visitedTabs = shallowReactive<OpenPage[]>([])

/** Whether the app is in the foreground; all pages count as hidden while it is not. */
export const inForeground = ref(true)

export let table: PageTable
let routes: Map<string, PageRoute>

export const isTab = (path: string) => table.tabs.some((tab) => tab.path === path)
export const topPage = () => stack.at(-1)
export const topRoute = () => topPage()?.route.path
export const routeBeneath = () => stack.at(-2)?.route.path

/** Restores the stack after a reload, or else opens the page in the URL or the entry page. */
export async function startPages(pageTable: PageTable) {
  table = pageTable
  setViewLoader(table.load)
  routes = new Map(table.routes.map((route) => [route.path, route]))
  window.addEventListener('popstate', onPopState)
  watch(hasLayer, matchSpareEntry)
  onAppShow(() => (inForeground.value = true))
  onAppHide(() => (inForeground.value = false))
  const isKnown = ({ address }: { address: string }) => routes.has(parseAddress(address).path)
  if (recordedPages()?.every(isKnown)) return queueNavigation('start', matchHistory)
  const address = location.pathname + location.search
  await relaunch(isPage(address) ? address : `/${table.routes[0].path}`)
}

/** Whether there is such a page, and the address has all that it needs. */
function isPage(address: string) {
  const { path, query } = parseAddress(address)
  const hasAny = (names: string) => names.split('|').some((name) => query[name])
  return routes.has(path) && (routes.get(path)!.needs ?? []).every(hasAny)
}

/** Opens a page on top. The listeners in `on` receive the messages that it sends back. */
export function openPage<Address extends string>(
  address: Address,
  { on }: OpenOptions<Address> = {},
) {
  const tapped = topPage()
  return queueNavigation(`open ${address}`, async () => {
    const below = topPage()
    // On a slow line a second tap may follow the first before its page is there: the first counts.
    if (tapped && tapped !== below && stack.includes(tapped)) {
      throw new Error(`another page was opened before ${address}`)
    }
    const { page, channel } = await build(address, on)
    // A sheet that stays open beneath keeps its spare history entry.
    if (!hasLayer()) await dropSpareEntry()
    if (topPage() !== below) throw new Error(`left before ${address} was ready`)
    await show([...stack, page], 'push')
    return channel as ChannelToPage<Address>
  })
}

interface ReplaceOptions<Address> extends OpenOptions<Address> {
  /** Pages that are closed as well if they lie directly beneath: their path, or their `partOf`. */
  closes?: readonly string[]
  /** A page that was left, and now opens again: its opener still listens. */
  reopens?: OpenPage
}

/** Replaces the top page. */
export function replacePage<Address extends string>(
  address: Address,
  { on, closes = [], reopens }: ReplaceOptions<Address> = {},
) {
  return queueNavigation(`replace ${address}`, async () => {
    const replaced = topPage()
    const { page, channel } = await build(address, on)
    reopens?.opener.reset()
    if (reopens) page.opener = reopens.opener
    await dropSpareEntry()
    if (topPage() !== replaced) throw new Error(`left before ${address} was ready`)
    const beneath = stack.slice(0, -1)
    const isClosed = ({ route: { path, partOf } }: OpenPage) =>
      closes.some((name) => name === path || name === partOf)
    while (beneath.length && isClosed(beneath.at(-1)!)) beneath.pop()
    await goToDepth(beneath.length + 1)
    // That of a sheet which was left open beneath.
    await dropSpareEntry()
    await show([...beneath, page], 'replace')
    return channel as ChannelToPage<Address>
  })
}

/** Closes every page and opens any page, tab pages included. */
export function relaunch(address: string) {
  return queueNavigation(`relaunch ${address}`, async () => {
    const { page } = await build(address, {}, true)
    await goToFirstEntry()
    visitedTabs.length = 0
    await show([page], 'replace')
  })
}

/** Closes all pages above the tabs and shows a tab in the state in which it was left. */
export function switchTab(address: string) {
  return queueNavigation(`tab ${address}`, async () => {
    const { path } = parseAddress(address)
    if (!routes.has(path) || !isTab(path)) throw new Error(`not a tab page: ${address}`)
    const visited = visitedTabs.find((page) => page.route.path === path)
    const page = visited ?? (await build(address, {}, true)).page
    await goToFirstEntry()
    await show([page], 'replace')
  })
}

export function goBack(pages = 1) {
  return queueNavigation(`back ${pages}`, async () => {
    if (stack.length < 2) throw new Error('no page beneath')
    const left = stack.slice(0, Math.max(1, stack.length - pages))
    await goToDepth(left.length)
    // Browsers keep about fifty history entries, so the target entry may be gone.
    const isStuck = recordedPages()!.length > left.length
    await (isStuck ? show(left, 'replace') : matchHistory())
  })
}

/** Goes back, or to the home tab when there is no page beneath. */
export const navigateBackOrHome = () =>
  stack.length > 1 ? goBack() : switchTab(`/${table.tabs[0].path}`)

/**
 * Discards the state of the pages beneath the top and of the other tabs, because it belongs to the
 * previous teacher. They are mounted again when they are next shown.
 */
export function rebuildPagesBeneath() {
  visitedTabs.length = 0
  const beneath = stack.slice(0, -1)
  stack.splice(
    0,
    beneath.length,
    ...beneath.map(({ key, address, opener }) => createPage(key, address, opener)),
  )
}

/**
 * Runs `leave`, which loads a new document, once the history rests: a move would cancel the load.
 * Never resolves, so that no other navigation follows.
 */
export const leaveDocument = (leave: () => unknown) =>
  queueNavigation<never>('leave', async () => {
    await leave()
    return new Promise(() => {})
  })

let lastNavigation: Promise<unknown> = Promise.resolve()
const pendingNavigations = new Map<string, Promise<unknown>>()

/** Runs one navigation at a time. A repeat of a pending one (a double tap) shares its promise. */
function queueNavigation<T>(name: string, navigate: () => Promise<T>): Promise<T> {
  const same = pendingNavigations.get(name)
  if (same) return same as Promise<T>
  const navigation = lastNavigation.then(navigate).finally(() => pendingNavigations.delete(name))
  lastNavigation = navigation.catch(() => undefined)
  pendingNavigations.set(name, navigation)
  matchSpareEntry()
  return navigation
}

/** Keeps a spare history entry exactly while a sheet or dialog is open. */
function matchSpareEntry() {
  lastNavigation = lastNavigation
    .then(() => (hasLayer() && stack.length > 0 ? keepSpareEntry() : dropSpareEntry()))
    .catch(console.warn)
}

async function build(address: string, on: object = {}, tabAllowed = false) {
  const { path } = parseAddress(address)
  if (!address.startsWith('/') || !isPage(address)) throw new Error(`no such page: ${address}`)
  if (isTab(path) && !tabAllowed) throw new Error(`a tab page is reached by its tab: ${address}`)
  await loadViewOrToast(path)
  const [channel, opener] = createChannel()
  for (const [name, handler] of Object.entries(on)) channel.on(name, handler)
  return { page: createPage(newKey(), address, opener), channel }
}

/** A page's code is being loaded; drives the progress bar. */
export const opening = ref(false)
/** After this many milliseconds the page opens while still loading, so that it can be left. */
const longestWait = 1500

async function loadViewOrToast(path: string) {
  opening.value = true
  try {
    await Promise.race([loadView(path), new Promise((resolve) => setTimeout(resolve, longestWait))])
  } catch (error) {
    // There is no page to stay on: the first page opens and shows its own retry.
    if (stack.length === 0) return
    const { msg = '页面打开失败，请检查网络后重试' } = error as { msg?: string }
    toast(msg)
    // Whoever reports this failure too must not replace the text by a vaguer one.
    throw Object.assign(error as Error, { msg })
  } finally {
    opening.value = false
  }
}

function createPage(key: string, given: string, opener: ChannelEnd): OpenPage {
  const address = table.cleanAddress?.(given) ?? given
  const { path, query } = parseAddress(address)
  const route = routes.get(path)!
  const host = ref('')
  return { key, address, route, query, host, opener, hooks: createHooks(), awake: false }
}

let keys = 0
const newKey = () => `${Date.now().toString(36)}-${(keys += 1)}`

async function show(pages: OpenPage[], entry?: 'push' | 'replace') {
  const [bottom] = pages
  const top = pages[pages.length - 1]
  if (entry) record(entry, pages)
  top.awake = true
  if (!isTab(bottom.route.path)) visitedTabs.length = 0
  else if (!visitedTabs.includes(bottom)) visitedTabs.push(bottom)
  stack.splice(0, stack.length, ...pages)
  await nextTick()
}

/** Makes the stack match the current history entry. */
function matchHistory() {
  const open = new Map([...visitedTabs, ...stack].map((page) => [page.key, page]))
  const pages = recordedPages()!.map(
    ({ key, address }) => open.get(key) ?? createPage(key, address, createChannel()[1]),
  )
  correctAddresses(pages)
  return show(pages)
}

function onPopState() {
  if (completesOwnMove()) return
  const pages = recordedPages()
  if (!pages) return
  const isSamePage = pages.length === stack.length
  const isForward = isSamePage ? isSpareEntry() : pages.length > stack.length
  // Pages closed by a tab switch or a relaunch are still in the forward history.
  const isClosed = isForward && stack.some(({ key }, depth) => key !== pages[depth].key)
  if (!isForward && hasLayer()) closeLayerAndStay()
  else if (isClosed) void queueNavigation('stay', () => goToDepth(stack.length))
  else void matchHistory().then(matchSpareEntry)
}

function closeLayerAndStay() {
  closeTopLayer()
  void queueNavigation('stay', async () => {
    // The press may have come before the spare entry was there.
    await goToDepth(stack.length)
    await nextTick()
    if (hasLayer()) await returnToSpareEntry()
  })
}
