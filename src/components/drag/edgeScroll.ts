/** Dragging within this many pixels of the edge scrolls the page. */
const edge = 56
/** Pixels per frame. */
const maxSpeed = 12

/** The nearest ancestor that scrolls vertically, if any. */
export function scrollerOf(element: Element): Element | undefined {
  for (let box = element.parentElement; box; box = box.parentElement) {
    const scrolls = /auto|scroll/.test(getComputedStyle(box).overflowY)
    if (scrolls && box.scrollHeight > box.clientHeight) return box
  }
}

/** Scrolls for one frame, faster the closer the pointer is to the edge. */
export function scrollAtEdge(scroller: Element | undefined, y: number) {
  if (!scroller) return
  const { top, bottom } = scroller.getBoundingClientRect()
  const speed = nearness(bottom - y) - nearness(y - top)
  if (speed) scroller.scrollTop += speed * maxSpeed
}

const nearness = (distance: number) => Math.min(Math.max(1 - distance / edge, 0), 1)
