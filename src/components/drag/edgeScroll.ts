/** So near the edge, a finger that drags something makes the page scroll along. */
const edge = 56
/** Pixels in a frame. */
const fastest = 12

/** What scrolls up and down around an element, if anything does. */
export function scrollerOf(element: Element): Element | undefined {
  for (let box = element.parentElement; box; box = box.parentElement) {
    const scrolls = /auto|scroll/.test(getComputedStyle(box).overflowY)
    if (scrolls && box.scrollHeight > box.clientHeight) return box
  }
}

/** One frame's worth of scrolling, the faster the nearer the finger is to the edge. */
export function scrollAtEdge(scroller: Element | undefined, y: number) {
  if (!scroller) return
  const { top, bottom } = scroller.getBoundingClientRect()
  const speed = nearness(bottom - y) - nearness(y - top)
  if (speed) scroller.scrollTop += speed * fastest
}

const nearness = (distance: number) => Math.min(Math.max(1 - distance / edge, 0), 1)
