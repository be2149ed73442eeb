/** Two taps within this many milliseconds and pixels count as a double tap. */
const maxDelay = 300
const maxDistance = 20
/** Milliseconds for which a busy phone may keep a tap waiting. */
const longestWait = 5000

/**
 * Ignores taps that hit what the teacher had not seen when she tapped. While a slow phone renders a
 * page, it keeps them waiting, and then gives them to whatever has appeared under the finger. The
 * second tap of a double tap also comes too early for what the first one has brought on the screen,
 * such as a back arrow or a dialog's button; on a slow phone that counts from when it has appeared.
 * As long as the first target is still in its place, a tap beside it is meant for its neighbour, such
 * as a key.
 */
export function ignoreStrayTaps() {
  const frameTimes = watchNewElements()
  let last = { time: -Infinity, x: 0, y: 0, target: document.body as Element, around: [] as Node[] }

  function check(event: MouseEvent) {
    const { detail, timeStamp: time, clientX: x, clientY: y } = event
    // Clicks of the keyboard and of scripts are not counted.
    if (detail === 0) return
    const target = targetOf(event)
    const tappedAt = Date.now() - (performance.now() - time)
    /** For how long the target has been on the screen; below 0 if it wasn't yet. */
    const age = Math.min(
      ...[...frameTimes]
        .filter(([node]) => node.contains(target))
        .map(([, frameTime]) => tappedAt - frameTime),
    )
    const isSecond = isMouse(event)
      ? detail > 1
      : Math.min(time - last.time, age) < maxDelay &&
        Math.hypot(x - last.x, y - last.y) < maxDistance
    const wasThere = () =>
      last.around.includes(target) ||
      last.target.contains(document.elementFromPoint(last.x, last.y))
    const isBetweenTabs = isTab(target) && isTab(last.target)
    if (!isBetweenTabs && (age < 0 || (isSecond && !wasThere()))) {
      last.time = time
      event.preventDefault()
      event.stopImmediatePropagation()
    } else {
      last = { time, x, y, target, around: event.composedPath() as Node[] }
    }
  }
  window.addEventListener('click', check, { capture: true })
}

/**
 * When the frame began that painted each new element first; `Infinity` until then. Whatever was
 * tapped later may have been seen.
 */
function watchNewElements() {
  const frameTimes = new Map<Node, number>()
  const observer = new MutationObserver((changes) => {
    const added = changes.flatMap(({ addedNodes }) => [...addedNodes])
    added.forEach((node) => frameTimes.set(node, Infinity))
    requestAnimationFrame(() => added.forEach((node) => frameTimes.set(node, Date.now())))
    setTimeout(() => added.forEach((node) => frameTimes.delete(node)), longestWait)
  })
  observer.observe(document.body, { childList: true, subtree: true })
  return frameTimes
}

/** What the tap is meant for: a whole button, and not the icon in it. */
function targetOf({ target }: MouseEvent): Element {
  const element = target as Element
  return element.closest('button, a, label') ?? element
}

/** Each tab page has a tab bar of its own, which looks like the one before. */
const isTab = (element: Element) => Boolean(element.closest('.tab-bar'))

const isMouse = (event: MouseEvent) => (event as PointerEvent).pointerType === 'mouse'
