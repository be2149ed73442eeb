export { decodeQueryValue } from './address'
export { hasLayer, topCover } from './backButton'
export {
  onPageHide,
  onPageLoad,
  onPageReady,
  onPageReturn,
  onPageScroll,
  onPageShow,
  onPageUnload,
  onPullDownRefresh,
} from './hooks'
export type { PageListeners, PageMessage } from './messages'
export { default as NavBar } from './NavBar.vue'
export { preloadsSettled, usePagePreload } from './preload'
export {
  goBack,
  navigateBackOrHome,
  opening,
  openPage,
  rebuildPagesBeneath,
  relaunch,
  replacePage,
  routeBeneath,
  startPages,
  switchTab,
  topPage,
  topRoute,
} from './stack'
export type { PageRoute, Tab } from './types'
export { useBackButton } from './useBackButton'
export { usePage } from './usePage'
