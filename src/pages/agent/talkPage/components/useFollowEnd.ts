import { onScopeDispose, watch, type Ref } from 'vue'

/** Keeps a scrolled list at its end while it grows, until the teacher scrolls up. */
export function useFollowEnd(list: Ref<HTMLElement | null>) {
  let follows = true
  let lastTop = 0

  function toEnd() {
    follows = true
    list.value?.scrollTo(0, list.value.scrollHeight)
  }

  function onScroll() {
    const { scrollTop, scrollHeight, clientHeight } = list.value!
    // Rounded: a browser may stop at a fraction of a pixel.
    if (scrollHeight - clientHeight - scrollTop < 2) follows = true
    else if (scrollTop < lastTop) follows = false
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
