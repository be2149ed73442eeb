import { nextTick, ref, shallowReactive, watch } from 'vue'
import { onAppHide, onAppShow } from '@/platform/appEvents'
import { toast } from '@/platform/dialogs'
import { parseAddress } from './address'
import { closeTopLayer, hasLayer } from './backButton'
import {
  dropSpareEntry,
  endsTravel,
  isSpareEntry,
  keepSpareEntry,
  record,
  recordedPages,
  returnToSpareEntry,
  travelToDepth,
  travelToFirstEntry,
} from './browserHistory'
import { createChannel, type Channel } from './channel'
import { createHooks } from './hooks'
import type { OpenPage, PageRoute, PageTable } from './types'
import { loadView, setViewLoader } from './views'

/*
 * The stack of open pages. The browser's history holds the same list, so that back, forward and
 * reload are one operation: making the stack match the list.
 */

export type PageListeners = Record<string, (data: never) => void>

export const stack = shallowReactive<OpenPage[]>([])
/** Tab pages stay as they are while another tab is shown. */
export const visitedTabs = shallowReactive<OpenPage[]>([])

/** Whether the teacher sees the app at all; pages count as hidden while he doesn't. */
export const inForeground = ref(true)

export let table: PageTable
let routes: Map<string, PageRoute>

export const isTab = (path: string) => table.tabs.some((tab) => tab.path === path)
export const topPage = () => stack.at(-1)
export const topRoute = () => topPage()?.route.path

/** Opens the app: where a reload left it, at the page of the address, or at the entry page. */
export async function startPages(pageTable: PageTable) {
  table = pageTable
  setViewLoader(table.load)
  routes = new Map(table.routes.map((route) => [route.path, route]))
  window.addEventListener('popstate', onPopState)
  watch(hasLayer, matchSpareEntry)
  onAppShow(() => (inForeground.value = true))
  onAppHide(() => (inForeground.value = false))
  const isKnown = ({ address }: { address: string }) => routes.has(parseAddress(address).path)
  if (recordedPages()?.every(isKnown)) return inTurn('start', matchHistory)
  const { path } = parseAddress(location.pathname)
  const address = routes.has(path)
    ? location.pathname + location.search
    : `/${table.routes[0].path}`
  await relaunch(address)
}

/** Opens a page on top. The listeners in `on` take the messages that it sends back. */
export function openPage(address: string, { on = {} }: { on?: PageListeners } = {}) {
  return inTurn(`open ${address}`, async () => {
    const below = topPage()
    const { page, channel } = await build(address, on)
    // A sheet that stays open beneath keeps its entry for when the teacher comes back.
    if (!hasLayer()) await dropSpareEntry()
    if (topPage() !== below) throw new Error(`left before ${address} was ready`)
    await show([...stack, page], 'push')
    return channel
  })
}

/** Puts a page in the place of the one on top. */
export function replacePage(address: string, { on = {} }: { on?: PageListeners } = {}) {
  return inTurn(`replace ${address}`, async () => {
    const replaced = topPage()
    const { page, channel } = await build(address, on)
    await dropSpareEntry()
    if (topPage() !== replaced) throw new Error(`left before ${address} was ready`)
    await show([...stack.slice(0, -1), page], 'replace')
    return channel
  })
}

/** Closes every page and opens any page, tab pages included. */
export function relaunch(address: string) {
  return inTurn(`relaunch ${address}`, async () => {
    const { page } = await build(address, {}, true)
    await travelToFirstEntry()
    visitedTabs.length = 0
    await show([page], 'replace')
  })
}

/** Closes what lies on the tabs and shows one of them, as it was left. */
export function switchTab(address: string) {
  return inTurn(`tab ${address}`, async () => {
    const { path } = parseAddress(address)
    if (!routes.has(path) || !isTab(path)) throw new Error(`not a tab page: ${address}`)
    const visited = visitedTabs.find((page) => page.route.path === path)
    const page = visited ?? (await build(address, {}, true)).page
    await travelToFirstEntry()
    await show([page], 'replace')
  })
}

export function goBack(pages = 1) {
  return inTurn(`back ${pages}`, async () => {
    if (stack.length < 2) throw new Error('no page beneath')
    const left = stack.slice(0, Math.max(1, stack.length - pages))
    await travelToDepth(left.length)
    // Browsers keep some fifty entries: from the oldest one there is no way back in the history.
    const isStuck = recordedPages()!.length > left.length
    await (isStuck ? show(left, 'replace') : matchHistory())
  })
}

/** For the arrow of a navigation bar: a page opened on its own leads to the home tab. */
export const navigateBackOrHome = () =>
  stack.length > 1 ? goBack() : switchTab(`/${table.tabs[0].path}`)

/**
 * The pages beneath the top, and the other tabs, are built anew when they are shown again: they
 * hold what somebody else has seen and typed.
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

let lastTurn: Promise<unknown> = Promise.resolve()
const underWay = new Map<string, Promise<unknown>>()

/** One navigation at a time. A second tap on the same button joins the first. */
function inTurn<T>(name: string, navigate: () => Promise<T>): Promise<T> {
  const same = underWay.get(name)
  if (same) return same as Promise<T>
  const turn = lastTurn.then(navigate).finally(() => underWay.delete(name))
  lastTurn = turn.catch(() => undefined)
  underWay.set(name, turn)
  matchSpareEntry()
  return turn
}

/** The browser stands on a spare entry for as long as something lies on the page. */
function matchSpareEntry() {
  lastTurn = lastTurn
    .then(() => (hasLayer() && stack.length > 0 ? keepSpareEntry() : dropSpareEntry()))
    .catch(console.warn)
}

async function build(address: string, on: PageListeners, tabAllowed = false) {
  const { path } = parseAddress(address)
  if (!address.startsWith('/') || !routes.has(path)) throw new Error(`no such page: ${address}`)
  if (isTab(path) && !tabAllowed) throw new Error(`a tab page is reached by its tab: ${address}`)
  await loadOrTell(path)
  const [channel, opener] = createChannel()
  for (const [name, handler] of Object.entries(on)) channel.on(name, handler)
  return { page: createPage(newKey(), address, opener), channel }
}

/** A page is being fetched: shown when it takes long. */
export const opening = ref(false)
/** A page that takes longer opens all the same, and the teacher can leave it while it loads. */
const longestWait = 1500

async function loadOrTell(path: string) {
  opening.value = true
  try {
    await Promise.race([loadView(path), new Promise((resolve) => setTimeout(resolve, longestWait))])
  } catch (error) {
    // The first page has none to stay on: it offers to try again itself.
    if (stack.length === 0) return
    toast('页面打开失败，请检查网络后重试')
    throw error
  } finally {
    opening.value = false
  }
}

function createPage(key: string, address: string, opener: Channel): OpenPage {
  const { path, query } = parseAddress(address)
  const route = routes.get(path)!
  return { key, address, route, query, opener, hooks: createHooks(), awake: false }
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

/** Makes the stack match the history entry that the browser stands on. */
function matchHistory() {
  const open = new Map([...visitedTabs, ...stack].map((page) => [page.key, page]))
  return show(
    recordedPages()!.map(
      ({ key, address }) => open.get(key) ?? createPage(key, address, createChannel()[1]),
    ),
  )
}

function onPopState() {
  if (endsTravel()) return
  const pages = recordedPages()
  if (!pages) return
  const isSamePage = pages.length === stack.length
  const isForward = isSamePage ? isSpareEntry() : pages.length > stack.length
  // A page that was closed by a tab or a new start is still ahead in the history.
  const isClosed = isForward && stack.some(({ key }, depth) => key !== pages[depth].key)
  if (!isForward && hasLayer()) closeLayerAndStay()
  else if (isClosed) void inTurn('stay', () => travelToDepth(stack.length))
  else void matchHistory().then(matchSpareEntry)
}

function closeLayerAndStay() {
  closeTopLayer()
  void inTurn('stay', async () => {
    // The press may have come before the spare entry was there.
    await travelToDepth(stack.length)
    await nextTick()
    if (hasLayer()) await returnToSpareEntry()
  })
}
