/*
 * Drives the touch handlers with made-up fingers on a fake clock and checks what they leave in the
 * zoom ref, in the places of the tooltip and in the calls of `keepPage`. In `shown` a number is
 * the x of a tooltip that was shown, and undefined stands for a hidden one. The list and the mock
 * are shared by the tests, so both are emptied before each one.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { shallowRef } from 'vue'
import { withDefaultConfig } from './chartConfig'
import { useChartTouches } from './useChartTouches'
import { noZoom, type Zoom } from './zoom'

const at = (x: number) => ({ x, y: 50 })
const keepPage = vi.fn()
const shown: Array<number | undefined> = []

beforeEach(() => {
  vi.useFakeTimers()
  // Far from 0, because the handlers use a start time of 0 for touches that must not count as a
  // tap.
  vi.setSystemTime(1_000_000)
  keepPage.mockClear()
  shown.length = 0
})

/** A chart whose plot is 300 pixels wide. `shown` gets the places of its tooltip. */
function chartAt(start: Zoom, enabled = true) {
  const zoom = shallowRef(start)
  const touches = useChartTouches({
    zoom,
    config: () => withDefaultConfig({ zoomConfig: { enabled } }),
    plotWidth: () => 300,
    showTooltip: ({ x }) => shown.push(x),
    hideTooltip: () => shown.push(undefined),
  })
  const move = (...xs: number[]) => xs.forEach((x) => touches.handleTouchMove([at(x)], keepPage))
  return { ...touches, zoom, move }
}

it.each([true, false])('lets the tooltip follow a quick finger (zoom: %s)', (enabled) => {
  const chart = chartAt(noZoom, enabled)
  chart.handleTouchStart([at(100)])
  chart.move(104, 200)
  chart.handleTouchEnd([])
  expect(shown).toEqual([100, 104, 200])
  expect(keepPage).not.toHaveBeenCalled()
  expect(chart.zoom.value).toBe(noZoom)
})

it('shows the tooltip of a zoomed chart after a tap only', () => {
  const chart = chartAt({ scale: 2, offsetX: 0 })
  chart.handleTouchStart([at(100)])
  expect(shown).toEqual([])
  chart.handleTouchEnd([])
  expect(shown).toEqual([100])

  // Held for 300 ms, which is no longer below the tap time, so nothing is added.
  chart.handleTouchStart([at(120)])
  vi.advanceTimersByTime(300)
  chart.handleTouchEnd([])
  expect(shown).toEqual([100])
})

it('moves a zoomed chart with one finger, up to its end', () => {
  const chart = chartAt({ scale: 2, offsetX: 0 })
  chart.handleTouchStart([at(100)])
  chart.move(110, 130)
  expect(chart.zoom.value.offsetX).toBe(30)
  chart.move(400)
  // The finger asks for 300, but at scale 2 the limit is 300 / 2 * (2 - 1) = 150.
  expect(chart.zoom.value.offsetX).toBe(150)
  chart.handleTouchEnd([])
  expect(shown).toEqual([undefined])
  expect(keepPage).toHaveBeenCalledTimes(3)
})

it('zooms with two fingers, and goes on with the one that stays', () => {
  const chart = chartAt(noZoom)
  chart.handleTouchStart([at(100)])
  chart.handleTouchStart([at(100), at(200)])
  chart.handleTouchMove([at(50), at(250)], keepPage)
  expect(chart.zoom.value).toEqual({ scale: 2, offsetX: 0 })
  chart.handleTouchEnd([at(250)])
  chart.move(230)
  // The drag counts from where the remaining finger was at the lift: 230 - 250 = -20.
  expect(chart.zoom.value).toEqual({ scale: 2, offsetX: -20 })
  chart.handleTouchEnd([])
  expect(shown).toEqual([100, undefined, undefined])
})
