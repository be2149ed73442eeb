/** Two taps within this many milliseconds and pixels count as a double tap. */
const maxDelay = 300
const maxDistance = 20

/**
 * Ignores the second tap of a double tap when the first one changed the screen: it would hit
 * whatever has appeared under the finger, such as a back arrow or a dialog's button.
 */
export function ignoreStraySecondTaps() {
  let last = { time: -Infinity, x: 0, y: 0, path: [] as EventTarget[] }

  function check(event: MouseEvent) {
    const { detail, timeStamp: time, clientX: x, clientY: y } = event
    // Clicks of the keyboard and of scripts are not counted.
    if (detail === 0) return
    const isSecond = isMouse(event)
      ? detail > 1
      : time - last.time < maxDelay && Math.hypot(x - last.x, y - last.y) < maxDistance
    const target = event.target as Element
    const wasThere = last.path.includes(target.closest('button, a, label') ?? target)
    if (isSecond && !wasThere) {
      last.time = time
      event.preventDefault()
      event.stopImmediatePropagation()
    } else {
      last = { time, x, y, path: event.composedPath() }
    }
  }
  window.addEventListener('click', check, { capture: true })
}

const isMouse = (event: MouseEvent) => (event as PointerEvent).pointerType === 'mouse'
