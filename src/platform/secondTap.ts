/** Two taps within this many milliseconds and pixels count as a double tap. */
const maxDelay = 300
const maxDistance = 20

/**
 * Ignores the second tap of a double tap when the first one changed the screen: it would hit
 * whatever has appeared under the finger, such as a back arrow or a dialog's button. As long as the
 * first target is still in its place, a tap beside it is meant for its neighbour, such as a key.
 */
export function ignoreStraySecondTaps() {
  let last = { time: -Infinity, x: 0, y: 0, target: document.body as Element, around: [] as Node[] }

  function check(event: MouseEvent) {
    const { detail, timeStamp: time, clientX: x, clientY: y } = event
    // Clicks of the keyboard and of scripts are not counted.
    if (detail === 0) return
    const isSecond = isMouse(event)
      ? detail > 1
      : time - last.time < maxDelay && Math.hypot(x - last.x, y - last.y) < maxDistance
    const target = targetOf(event)
    const wasThere = () =>
      last.around.includes(target) ||
      last.target.contains(document.elementFromPoint(last.x, last.y))
    if (isSecond && !wasThere()) {
      last.time = time
      event.preventDefault()
      event.stopImmediatePropagation()
    } else {
      last = { time, x, y, target, around: event.composedPath() as Node[] }
    }
  }
  window.addEventListener('click', check, { capture: true })
}

/** What the tap is meant for: a whole button, and not the icon in it. */
function targetOf({ target }: MouseEvent): Element {
  const element = target as Element
  return element.closest('button, a, label') ?? element
}

const isMouse = (event: MouseEvent) => (event as PointerEvent).pointerType === 'mouse'
