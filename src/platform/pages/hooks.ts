import {
  inject,
  onBeforeMount,
  onMounted,
  onScopeDispose,
  onUnmounted,
  type InjectionKey,
} from 'vue'
import type { OpenPage, PageQuery } from './types'

type HookName = 'show' | 'hide' | 'pullDownRefresh' | 'scroll'
type Handler = (value: number) => unknown
export type PageHooks = Record<HookName, Set<Handler>>

export const createHooks = (): PageHooks => ({
  show: new Set(),
  hide: new Set(),
  pullDownRefresh: new Set(),
  scroll: new Set(),
})

export const pageKey: InjectionKey<OpenPage> = Symbol('page')

/** Components inside a page may use the hooks like the page itself. */
function pageHook<T extends Handler>(name: HookName) {
  return (handler: T) => {
    const handlers = inject(pageKey, undefined)?.hooks[name]
    handlers?.add(handler)
    onScopeDispose(() => handlers?.delete(handler))
  }
}

export const onPageLoad = (handler: (query: PageQuery) => void) => {
  const page = inject(pageKey, undefined)
  onBeforeMount(() => handler(page?.query ?? {}))
}
export const onPageReady = (handler: () => void) => onMounted(handler)
export const onPageUnload = (handler: () => void) => onUnmounted(handler)
/** The page is on the screen: first opened, uncovered, or the app back in the foreground. */
export const onPageShow = pageHook<() => void>('show')
export const onPageHide = pageHook<() => void>('hide')
/** The page is on the screen again, where what it shows may have changed meanwhile. */
export function onPageReturn(handler: () => unknown) {
  let wasHidden = false
  onPageHide(() => (wasHidden = true))
  onPageShow(() => void (wasHidden && handler()))
}
/** The indicator stays until what the handler returns has settled. */
export const onPullDownRefresh = pageHook<() => unknown>('pullDownRefresh')
export const onPageScroll = pageHook<(scrollTop: number) => void>('scroll')
