import { nextTick, onScopeDispose, ref, watch, type Ref } from 'vue'
import { vibrateShort } from '@/platform/vibration'
import { shift, slideAfter } from './moveCells'
import { cornerOf, moveEntry, indexAt, type Point } from './dragGeometry'
import { scrollAtEdge, scrollerOf } from './edgeScroll'
import type { EntryKey } from './entryKeys'
import type { DragDirection } from './gridProps'
import { trackPointer, type TrackedPointer } from './trackPointer'

interface Options {
  /** The element whose first children are the cells, in the order of `ids`. */
  area: Readonly<Ref<HTMLElement | null>>
  ids: () => EntryKey[]
  columns: () => number
  direction: () => DragDirection
  /** True: insert and shift the others. False: swap the two entries. */
  insert: () => boolean
  /** The first movement picks a cell up, not a long press. */
  isImmediate: () => boolean
  /** Called on a drop, with indexes into the current list. */
  drop: (from: number, to: number) => void
  /** Called when a drag ends, even a cancelled one. */
  end: () => void
}

/**
 * Drag-to-reorder for the cells of a grid. During a drag cells move only by transforms. The list
 * may change meanwhile, so entries are tracked by id.
 */
export function useSortableCells(options: Options) {
  const { area, ids, columns, insert } = options
  const moves = (axis: DragDirection) => ['all', axis].includes(options.direction())
  /** The id of the entry being dragged. */
  const lifted = ref<EntryKey>()
  let pointer: TrackedPointer | undefined

  function press(event: PointerEvent, id: EntryKey) {
    const target = event.target as Element
    const isSecondFinger = !event.isPrimary
    if (isSecondFinger || event.button !== 0 || target.closest('input, textarea')) return
    // The browser may never have sent `pointerup` for an earlier pointer.
    pointer?.cancel()
    const cell = event.currentTarget as Element
    /** The pointer's offset within the cell. */
    let grip: Point = { x: 0, y: 0 }
    let scroller: Element | undefined
    let frame = 0

    function follow() {
      scrollAtEdge(scroller, pointer!.y)
      // The entry may have been deleted in the meantime.
      if (arrange(id, pointer!, grip)) frame = requestAnimationFrame(follow)
      else pointer!.cancel()
    }

    pointer = trackPointer(event, {
      isImmediate: options.isImmediate(),
      lift() {
        const { left, top } = cell.getBoundingClientRect()
        grip = { x: pointer!.x - left, y: pointer!.y - top }
        lifted.value = id
        vibrateShort()
        if (moves('vertical')) scroller = scrollerOf(area.value!)
        follow()
      },
      end(isReleased) {
        cancelAnimationFrame(frame)
        const move = isReleased && lifted.value === id ? arrange(id, pointer!, grip) : undefined
        pointer = undefined
        if (lifted.value === undefined) return
        lifted.value = undefined
        if (move) options.drop(move.from, move.to)
        options.end()
      },
    })
  }
  onScopeDispose(() => pointer?.cancel())

  /** Moves the dragged cell under the pointer and the others out of its way. */
  function arrange(id: EntryKey, { x, y }: Point, grip: Point) {
    const present = ids()
    const from = present.indexOf(id)
    if (from < 0) return
    const cells = area.value!.children as HTMLCollectionOf<HTMLElement>
    const { width, height } = cells[from].getBoundingClientRect()
    const { left, top } = area.value!.getBoundingClientRect()
    const grid = { columns: columns(), width, height }
    const home = cornerOf(from, grid)
    const corner = {
      x: moves('horizontal') ? x - grip.x - left : home.x,
      y: moves('vertical') ? y - grip.y - top : home.y,
    }
    const to = indexAt(corner, grid, present.length)
    moveEntry([...present.keys()], from, to, insert()).forEach((cell, place) => {
      shift(cells[cell], cornerOf(cell, grid), cell === from ? corner : cornerOf(place, grid))
    })
    return { from, to }
  }

  // Animate whenever the order changes, and after a drag.
  watch(
    () => [lifted.value, ...ids()].join(),
    () => {
      if (lifted.value === undefined && area.value) void slideAfter(nextTick(), area.value)
    },
  )

  return { lifted, press, preventScroll: (event: Event) => pointer?.preventScroll(event) }
}
