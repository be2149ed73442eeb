import { onScopeDispose, watch, type Ref } from 'vue'

/** Keeps a scrolled list at its end while it grows, until the teacher scrolls up. */
export function useFollowEnd(list: Ref<HTMLElement | null>) {
  let follows = true
  let lastTop = 0

  function follow(now: boolean) {
    follows = now
    // To keep its place in a text that changes, the browser would scroll away from the end.
    if (list.value) list.value.style.overflowAnchor = now ? 'none' : 'auto'
  }

  function toEnd() {
    follow(true)
    list.value?.scrollTo(0, list.value.scrollHeight)
  }

  function onScroll() {
    const { scrollTop, scrollHeight, clientHeight } = list.value!
    // Rounded: a browser may stop at a fraction of a pixel.
    if (scrollHeight - clientHeight - scrollTop < 2) follow(true)
    else if (scrollTop < lastTop) follow(false)
    lastTop = scrollTop
  }

  const sizes = new ResizeObserver(() => follows && toEnd())
  watch(list, (element) => {
    sizes.disconnect()
    if (!element) return
    sizes.observe(element)
    for (const child of element.children) sizes.observe(child)
  })
  onScopeDispose(() => sizes.disconnect())

  return { toEnd, onScroll }
}
