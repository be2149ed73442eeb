import type { Point } from './dragGeometry'

/** Moves a cell from where the page has laid it out, without laying anything out again. */
export function shift({ style }: HTMLElement, from: Point, to: Point) {
  style.transform = `translate(${to.x - from.x}px, ${to.y - from.y}px)`
}

/** Cells slide from where they are seen now to where the page lays them out after `change`. */
export async function slideAfter(change: Promise<unknown>, area: HTMLElement) {
  const cells = [...area.children] as HTMLElement[]
  const seen = corners(area, cells)
  await change
  const setAtOnce = (atOnce: boolean) => {
    for (const { style } of cells) {
      style.transitionProperty = atOnce ? 'z-index' : ''
      style.transform = ''
    }
  }
  setAtOnce(true)
  const laidOut = corners(area, cells)
  cells.forEach((cell, index) => shift(cell, laidOut[index], seen[index]))
  // Asked once more: only then does the browser take these for the places where the slide begins.
  corners(area, cells)
  setAtOnce(false)
}

function corners(area: HTMLElement, cells: HTMLElement[]): Point[] {
  const { left, top } = area.getBoundingClientRect()
  return cells.map((cell) => {
    const box = cell.getBoundingClientRect()
    return { x: box.left - left, y: box.top - top }
  })
}
