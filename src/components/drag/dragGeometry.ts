/** A grid of equal cells; `width` and `height` are those of one cell. */
export interface Grid {
  columns: number
  width: number
  height: number
}

export interface Point {
  x: number
  y: number
}

/** The top left corner of the cell at `index`. */
export const cornerOf = (index: number, { columns, width, height }: Grid): Point => ({
  x: (index % columns) * width,
  y: Math.floor(index / columns) * height,
})

/**
 * The index under the centre of a cell whose top left corner is at this point; at most the last.
 */
export function indexAt({ x, y }: Point, { columns, width, height }: Grid, count: number): number {
  const perRow = Math.min(columns, count)
  const column = Math.min(Math.max(Math.floor(x / width + 0.5), 0), perRow - 1)
  const row = Math.max(Math.floor(y / height + 0.5), 0)
  return Math.min(row * perRow + column, count - 1)
}

/** Moves an entry and shifts the others, or swaps the two entries when `insert` is false. */
export function moveEntry<T>(list: readonly T[], from: number, to: number, insert = true): T[] {
  const moved = [...list]
  if (insert) moved.splice(to, 0, ...moved.splice(from, 1))
  else [moved[from], moved[to]] = [moved[to], moved[from]]
  return moved
}
