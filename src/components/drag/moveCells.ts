import type { Point } from './dragGeometry'

/** Moves a cell with a transform, which causes no layout. */
export function shift({ style }: HTMLElement, from: Point, to: Point) {
  style.transform = `translate(${to.x - from.x}px, ${to.y - from.y}px)`
}

/** Animates the cells from their current positions to those after `change` (a FLIP animation). */
export async function slideAfter(change: Promise<unknown>, area: HTMLElement) {
  const cells = [...area.children] as HTMLElement[]
  const before = corners(area, cells)
  await change
  const setInstant = (isInstant: boolean) => {
    for (const { style } of cells) {
      style.transitionProperty = isInstant ? 'z-index' : ''
      style.transform = ''
    }
  }
  setInstant(true)
  const laidOut = corners(area, cells)
  cells.forEach((cell, index) => shift(cell, laidOut[index], before[index]))
  // Forces a reflow, so that the transition starts from these positions.
  corners(area, cells)
  setInstant(false)
}

function corners(area: HTMLElement, cells: HTMLElement[]): Point[] {
  const { left, top } = area.getBoundingClientRect()
  return cells.map((cell) => {
    const box = cell.getBoundingClientRect()
    return { x: box.left - left, y: box.top - top }
  })
}
