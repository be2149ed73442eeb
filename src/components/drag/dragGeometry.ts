/** Equal cells side by side, row by row. */
export interface Grid {
  columns: number
  width: number
  height: number
}

export interface Point {
  x: number
  y: number
}

/** Where the cell at this place, counted from 0, has its top left corner. */
export const cornerOf = (place: number, { columns, width, height }: Grid): Point => ({
  x: (place % columns) * width,
  y: Math.floor(place / columns) * height,
})

/** The place on which a cell with this corner lies with its middle; never beyond the last one. */
export function placeAt({ x, y }: Point, { columns, width, height }: Grid, count: number): number {
  const perRow = Math.min(columns, count)
  const column = Math.min(Math.max(Math.floor(x / width + 0.5), 0), perRow - 1)
  const row = Math.max(Math.floor(y / height + 0.5), 0)
  return Math.min(row * perRow + column, count - 1)
}

/** The entry is put in at its new place and the others move up, or the two change places. */
export function moveEntry<T>(list: readonly T[], from: number, to: number, insert = true): T[] {
  const moved = [...list]
  if (insert) moved.splice(to, 0, ...moved.splice(from, 1))
  else [moved[from], moved[to]] = [moved[to], moved[from]]
  return moved
}
