import { nextTick, onScopeDispose, ref, watch, type Ref } from 'vue'
import { vibrateShort } from '@/platform/vibration'
import { shift, slideAfter } from './moveCells'
import { cornerOf, moveEntry, placeAt, type Point } from './dragGeometry'
import { scrollAtEdge, scrollerOf } from './edgeScroll'
import { followFinger, type Finger } from './finger'

export type EntryId = string | number

interface Options {
  /** The element whose first children are the cells, in the order of `ids`. */
  area: Readonly<Ref<HTMLElement | null>>
  ids: () => EntryId[]
  columns: () => number
  /** The cells move from side to side only; in a single column only up and down. */
  singleRow: () => boolean | undefined
  /** Whether the others move up; else two entries change places. */
  insert: () => boolean
  /** The entry at place `from` of the present list belongs to place `to`. */
  drop: (from: number, to: number) => void
  /** A drag is over, also one that was broken off. */
  end: () => void
}

/**
 * Cells of which one can be dragged to another place. They stay where the page lays them out and
 * move by transforms alone. The list may change during a drag, so entries are known by their ids.
 */
export function useSortableCells({ area, ids, columns, singleRow, insert, drop, end }: Options) {
  /** The entry that follows the finger. */
  const lifted = ref<EntryId>()
  let finger: Finger | undefined

  function press(event: PointerEvent, id: EntryId) {
    const target = event.target as Element
    const isSecondFinger = !event.isPrimary
    if (isSecondFinger || event.button !== 0 || target.closest('input, textarea')) return
    // The browser has lost sight of an earlier one.
    finger?.letGo()
    const cell = event.currentTarget as Element
    /** Where on the cell the finger lies. */
    let grip: Point = { x: 0, y: 0 }
    let scroller: Element | undefined
    let frame = 0

    function follow() {
      scrollAtEdge(scroller, finger!.y)
      // The entry may have been deleted in the meantime.
      if (arrange(id, finger!, grip)) frame = requestAnimationFrame(follow)
      else finger!.letGo()
    }

    finger = followFinger(event, {
      lift() {
        const { left, top } = cell.getBoundingClientRect()
        grip = { x: finger!.x - left, y: finger!.y - top }
        lifted.value = id
        vibrateShort()
        if (!singleRow()) scroller = scrollerOf(area.value!)
        follow()
      },
      end(onPurpose) {
        cancelAnimationFrame(frame)
        const move = onPurpose && lifted.value === id ? arrange(id, finger!, grip) : undefined
        finger = undefined
        if (lifted.value === undefined) return
        lifted.value = undefined
        if (move) drop(move.from, move.to)
        end()
      },
    })
  }
  onScopeDispose(() => finger?.letGo())

  /** Puts the cell under the finger, and the others aside. */
  function arrange(id: EntryId, { x, y }: Point, grip: Point) {
    const present = ids()
    const from = present.indexOf(id)
    if (from < 0) return
    const cells = area.value!.children as HTMLCollectionOf<HTMLElement>
    const { width, height } = cells[from].getBoundingClientRect()
    const { left, top } = area.value!.getBoundingClientRect()
    const grid = { columns: columns(), width, height }
    const home = cornerOf(from, grid)
    const corner = {
      x: grid.columns === 1 && !singleRow() ? home.x : x - grip.x - left,
      y: singleRow() ? home.y : y - grip.y - top,
    }
    const to = placeAt(corner, grid, present.length)
    moveEntry([...present.keys()], from, to, insert()).forEach((cell, place) => {
      shift(cells[cell], cornerOf(cell, grid), cell === from ? corner : cornerOf(place, grid))
    })
    return { from, to }
  }

  // Whenever the order changes, and after a drag.
  watch(
    () => [lifted.value, ...ids()].join(),
    () => {
      if (lifted.value === undefined && area.value) void slideAfter(nextTick(), area.value)
    },
  )

  return { lifted, press, holdPage: (event: Event) => finger?.holdPage(event) }
}
