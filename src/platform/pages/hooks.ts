import {
  inject,
  onBeforeMount,
  onMounted,
  onScopeDispose,
  onUnmounted,
  type InjectionKey,
} from 'vue'
import { createChannel } from './channel'
import type { OpenPage } from './types'

type HookName = 'show' | 'hide' | 'pullDownRefresh' | 'reachBottom' | 'scroll'
type Handler = (value: number) => unknown
export type PageHooks = Record<HookName, Set<Handler>>

export const createHooks = (): PageHooks => ({
  show: new Set(),
  hide: new Set(),
  pullDownRefresh: new Set(),
  reachBottom: new Set(),
  scroll: new Set(),
})

export const pageKey: InjectionKey<OpenPage> = Symbol('page')

/** The page that a component stands in: its route, its query and the line to its opener. */
export function usePage(): Pick<OpenPage, 'query' | 'opener'> & { route: string } {
  const page = inject(pageKey, undefined)
  return {
    route: page?.route.path ?? '',
    query: page?.query ?? {},
    opener: page?.opener ?? createChannel()[1],
  }
}

/** Components inside a page may use the hooks like the page itself. */
function pageHook<T extends Handler>(name: HookName) {
  return (handler: T) => {
    const handlers = inject(pageKey, undefined)?.hooks[name]
    handlers?.add(handler)
    onScopeDispose(() => handlers?.delete(handler))
  }
}

export const onPageLoad = (handler: (query: Record<string, string>) => void) => {
  const { query } = usePage()
  onBeforeMount(() => handler(query))
}
export const onPageReady = (handler: () => void) => onMounted(handler)
export const onPageUnload = (handler: () => void) => onUnmounted(handler)
/** The page is on the screen: first opened, uncovered, or the app back in the foreground. */
export const onPageShow = pageHook<() => void>('show')
export const onPageHide = pageHook<() => void>('hide')
/** The indicator stays until what the handler returns has settled. */
export const onPullDownRefresh = pageHook<() => unknown>('pullDownRefresh')
export const onReachBottom = pageHook<() => void>('reachBottom')
export const onPageScroll = pageHook<(scrollTop: number) => void>('scroll')
