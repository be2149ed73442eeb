import { framePainted } from './framePainted'

/** Two taps within this many milliseconds and pixels count as a double tap. */
const maxDelay = 300
const maxDistance = 20

/**
 * Ignores taps that hit what the teacher had not seen when she tapped. While a slow phone renders a
 * page, it keeps them waiting, and then gives them to whatever has appeared under the finger. The
 * second tap of a double tap also comes too early for what the first one has brought on the screen,
 * such as a back arrow or a dialog's button. As long as the first target is still in its place, a
 * tap beside it is meant for its neighbour, such as a key.
 */
export function ignoreStrayTaps() {
  const paintTimes = recordPaintTimes()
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
    if (isTooEarly(target, time, paintTimes) || (isSecond && !wasThere())) {
      last.time = time
      event.preventDefault()
      event.stopImmediatePropagation()
    } else {
      last = { time, x, y, target, around: event.composedPath() as Node[] }
    }
  }
  window.addEventListener('click', check, { capture: true })
}

/** When each element that was added to the document was painted; `Infinity` until then. */
function recordPaintTimes() {
  const times = new WeakMap<Node, number>()
  const setAll = (nodes: Node[], time: number) => nodes.forEach((node) => times.set(node, time))
  const observer = new MutationObserver(async (changes) => {
    const added = changes.flatMap(({ addedNodes }) => [...addedNodes])
    setAll(added, Infinity)
    await framePainted()
    setAll(added, performance.now())
  })
  observer.observe(document.body, { childList: true, subtree: true })
  return times
}

function isTooEarly(target: Node | null, time: number, paintTimes: WeakMap<Node, number>) {
  for (let node = target; node; node = node.parentNode) {
    if (time < (paintTimes.get(node) ?? 0)) return true
  }
  return false
}

/** What the tap is meant for: a whole button, and not the icon in it. */
function targetOf({ target }: MouseEvent): Element {
  const element = target as Element
  return element.closest('button, a, label') ?? element
}

const isMouse = (event: MouseEvent) => (event as PointerEvent).pointerType === 'mouse'
