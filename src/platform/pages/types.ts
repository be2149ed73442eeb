import type { Component, Ref } from 'vue'
import type { ChannelEnd } from './channel'
import type { PageHooks } from './hooks'

export interface PageRoute {
  /** 'pages/zw/index': also the page's file below src/. */
  path: string
  /** Text of the navigation bar; the app's name where a page sets none. */
  title?: string
  /** The page draws its own navigation bar, from the top of the screen. */
  customBar?: boolean
  pullDownRefresh?: boolean
  barColor?: string
  /** The navigation bar leads to the home tab. */
  homeButton?: boolean
  /** The query values without which it has nothing to show; 'id|scene' is one of the two. */
  needs?: string[]
  /** What the page is a step of: once that is done, `replacePage` closes its steps by this name. */
  partOf?: string
}

export interface Tab {
  path: string
  text: string
  icon: string
  selectedIcon: string
}

export interface PageTable {
  appName: string
  routes: PageRoute[]
  tabs: Tab[]
  /** Loads the view of a page by its path; `isPreload` when nobody waits for it yet. */
  load: (path: string, isPreload?: boolean) => Promise<Component>
  /** Removes what must not stay in the browser's history from the address of a page. */
  cleanAddress?: (address: string) => string
}

/** What the app shows in the place of a page: the platform has no views of its own for that. */
export interface PageFallbacks {
  loading(): unknown
  failure(slot: { message: string; retry: () => void }): unknown
}

/** Raw texts: a page decodes what it expects to be encoded, once (`decodeQueryValue`). */
export type PageQuery = Partial<Record<string, string>>

/** One page on the stack. The same route may be open twice, so each has a key of its own. */
export interface OpenPage {
  key: string
  address: string
  route: PageRoute
  query: PageQuery
  /** Named by the navigation bar instead of the route's title. */
  host: Ref<string>
  /** Messages to and from the page that opened this one. */
  opener: ChannelEnd
  hooks: PageHooks
  /** False for a page beneath the top after a reload: it is mounted when it is first shown. */
  awake: boolean
}
