import type { Point } from './dragGeometry'

const longPress = 350
/** Whoever gets farther than this before the long press is scrolling. */
const reach = 10

/** A finger on the screen, or the mouse, with its place in the window. */
export interface Finger extends Point {
  letGo: () => void
  /** For the events of a touch: once it drags, the page must not scroll. */
  holdPage: (event: Event) => void
}

interface Handlers {
  /** It now drags what it lies on: after a long press, a mouse also by moving. */
  lift: () => void
  /** It has left: on purpose, or it scrolls the page, or a call or another app took over. */
  end: (onPurpose: boolean) => void
}

/** Follows a finger from the moment it touches something. */
export function followFinger(down: PointerEvent, { lift, end }: Handlers): Finger {
  const listening = new AbortController()
  const timer = setTimeout(startDrag, longPress)
  let isDragging = false

  function startDrag() {
    clearTimeout(timer)
    isDragging = true
    lift()
  }

  function leave(onPurpose: boolean) {
    clearTimeout(timer)
    listening.abort()
    if (isDragging) dropClick()
    end(onPurpose)
  }

  function follow(event: PointerEvent) {
    if (event.pointerId !== down.pointerId) return
    finger.x = event.clientX
    finger.y = event.clientY
    if (event.type !== 'pointermove') return leave(event.type === 'pointerup')
    const way = Math.hypot(finger.x - down.clientX, finger.y - down.clientY)
    if (isDragging || way <= reach) return
    if (event.pointerType === 'mouse') startDrag()
    else leave(false)
  }

  const finger: Finger = {
    x: down.clientX,
    y: down.clientY,
    letGo: () => leave(false),
    holdPage(event) {
      if (!isDragging) return
      event.stopPropagation()
      if (event.cancelable) event.preventDefault()
    },
  }

  const { signal } = listening
  for (const type of ['pointermove', 'pointerup', 'pointercancel'] as const) {
    window.addEventListener(type, follow, { signal })
  }
  // The browser has plans of its own for a long press and for a picture that is dragged.
  for (const type of ['contextmenu', 'dragstart']) {
    window.addEventListener(type, (event) => event.preventDefault(), { signal })
  }
  // What was touched may be replaced during the drag; its events then reach nothing around it.
  down.target!.addEventListener('touchmove', finger.holdPage, { signal, passive: false })
  return finger
}

/** The click that follows a drag must not open what was dragged. */
function dropClick() {
  const waiting = new AbortController()
  const options = { signal: waiting.signal, capture: true }
  const drop = (event: Event) => {
    event.preventDefault()
    event.stopPropagation()
  }
  window.addEventListener('click', drop, options)
  window.addEventListener('pointerdown', () => waiting.abort(), options)
  setTimeout(() => waiting.abort(), 100)
}
