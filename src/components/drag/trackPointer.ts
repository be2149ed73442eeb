import type { Point } from './dragGeometry'

const longPressDelay = 350
/** Moving more pixels than this before the long press counts as scrolling. */
const moveTolerance = 10

/** A tracked touch or mouse pointer, with its position in the viewport. */
export interface TrackedPointer extends Point {
  cancel: () => void
  /** A `touchmove` handler that keeps the page from scrolling during a drag. */
  preventScroll: (event: Event) => void
}

interface Options {
  /** A finger, too, drags as soon as it moves. */
  isImmediate: boolean
  /** The drag starts: after a long press, or when a mouse moves. */
  lift: () => void
  /** `isReleased` is false when the gesture was cancelled, by scrolling or by another app. */
  end: (isReleased: boolean) => void
}

/** Tracks a pointer from `pointerdown` until it is released or cancelled. */
export function trackPointer(
  down: PointerEvent,
  { isImmediate, lift, end }: Options,
): TrackedPointer {
  const listening = new AbortController()
  const timer = setTimeout(startDrag, longPressDelay)
  let isDragging = false

  function startDrag() {
    clearTimeout(timer)
    isDragging = true
    lift()
  }

  function finish(isReleased: boolean) {
    clearTimeout(timer)
    listening.abort()
    if (isDragging) suppressNextClick()
    end(isReleased)
  }

  function follow(event: PointerEvent) {
    if (event.pointerId !== down.pointerId) return
    pointer.x = event.clientX
    pointer.y = event.clientY
    if (event.type !== 'pointermove') return finish(event.type === 'pointerup')
    const distance = Math.hypot(pointer.x - down.clientX, pointer.y - down.clientY)
    if (isDragging || distance <= moveTolerance) return
    if (isImmediate || event.pointerType === 'mouse') startDrag()
    else finish(false)
  }

  const pointer: TrackedPointer = {
    x: down.clientX,
    y: down.clientY,
    cancel: () => finish(false),
    preventScroll(event) {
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
  down.target!.addEventListener('touchmove', pointer.preventScroll, { signal, passive: false })
  return pointer
}

/** The click that follows a drag must not open what was dragged. */
function suppressNextClick() {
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
