import type { Ref } from 'vue'
import type { ChartConfig } from './chartConfig'
import type { Point } from './plot'
import { constrainOffset, pinch, type Zoom } from './zoom'

interface Chart {
  zoom: Ref<Zoom>
  config: () => ChartConfig
  plotWidth: () => number
  showTooltip: (touch: Point) => void
  hideTooltip: () => void
}

const dragStart = 5
const tapTime = 300
const tapReach = 10

/** On the axis on which it is greater. */
const movedBetween = (a: Point, b: Point) => Math.max(Math.abs(a.x - b.x), Math.abs(a.y - b.y))

const distanceOf = ([a, b]: Point[]) => Math.max(1, Math.hypot(a.x - b.x, a.y - b.y))

/**
 * One finger moves the tooltip, or the zoomed categories; two fingers zoom. Each handler gets the
 * positions of the fingers on the canvas.
 */
export function useChartTouches({ zoom, config, plotWidth, showTooltip, hideTooltip }: Chart) {
  let isPinching = false
  let isDragging = false
  let start: Point = { x: 0, y: 0 }
  let last = start
  let lastDistance = 0
  let startTime = 0

  const showTooltipAt = (touch: Point) => {
    if (config().tooltipConfig.enabled) showTooltip(touch)
  }

  function begin(finger: Point) {
    start = finger
    last = finger
  }

  function handleTouchStart(fingers: Point[]) {
    if (!config().zoomConfig.enabled) return showTooltipAt(fingers[0])
    isDragging = false
    isPinching = fingers.length === 2
    if (isPinching) {
      startTime = 0
      lastDistance = distanceOf(fingers)
      hideTooltip()
    } else if (fingers.length === 1) {
      startTime = Date.now()
      begin(fingers[0])
      if (zoom.value.scale === 1) showTooltipAt(fingers[0])
    }
  }

  /** `keepPage` stops the page from scrolling with the finger. */
  function handleTouchMove(fingers: Point[], keepPage: () => void) {
    const { zoomConfig } = config()
    if (!zoomConfig.enabled) return showTooltipAt(fingers[0])
    if (isPinching && fingers.length === 2) {
      keepPage()
      const distance = distanceOf(fingers)
      zoom.value = pinch(zoom.value, distance / lastDistance, zoomConfig, plotWidth())
      lastDistance = distance
    } else if (fingers.length === 1) moveFinger(fingers[0], keepPage)
  }

  function moveFinger(finger: Point, keepPage: () => void) {
    const { scale, offsetX } = zoom.value
    if (!isDragging && scale !== 1 && movedBetween(finger, start) > dragStart) {
      isDragging = true
      // The categories follow the finger from where it was put down.
      last = start
      hideTooltip()
    }
    if (isDragging) {
      keepPage()
      const moved = { scale, offsetX: offsetX + finger.x - last.x }
      zoom.value = constrainOffset(moved, plotWidth())
    } else showTooltipAt(finger)
    last = finger
  }

  function handleTouchEnd(fingers: Point[]) {
    if (fingers.length) {
      // The finger that stays can go on moving the categories.
      isPinching = false
      return begin(fingers[0])
    }
    const isTap = Date.now() - startTime < tapTime && movedBetween(last, start) < tapReach
    if (isTap && !isDragging && !isPinching) showTooltipAt(start)
    isPinching = false
    isDragging = false
  }

  function handleTouchCancel() {
    isPinching = false
    isDragging = false
    startTime = 0
  }

  return { handleTouchStart, handleTouchMove, handleTouchEnd, handleTouchCancel }
}
