import type { Point } from './dragGeometry'

const longPress = 350
/** Moving more pixels than this before the long press counts as scrolling. */
const reach = 10

/** A tracked touch or mouse pointer, with its position in the viewport. */
export interface Finger extends Point {
  letGo: () => void
  /** A `touchmove` handler that keeps the page from scrolling during a drag. */
  holdPage: (event: Event) => void
}

interface Handlers {
  /** The drag starts: after a long press, or when a mouse moves. */
  lift: () => void
  /** `isReleased` is false when the gesture was cancelled, by scrolling or by another app. */
  end: (onPurpose: boolean) => void
}

/** Tracks a pointer from `pointerdown` until it is released or cancelled. */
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
  // Suppress the browser's context menu and its native dragging of images.
  for (const type of ['contextmenu', 'dragstart']) {
    window.addEventListener(type, (event) => event.preventDefault(), { signal })
  }
  // On the target itself: if it is removed during the drag, its touch events no longer bubble.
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
