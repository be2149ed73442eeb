/** What the grids sorted by dragging have in common. */
export interface GridProps<T> {
  list: readonly T[]
  /** The field by which entries are told apart, whatever happens to the list during a drag. */
  idField?: string
  /** Cells side by side. */
  column?: number
  /** Pixels; else all cells are as high as the highest. */
  itemHeight?: number | string
  /** Pixels or any length; else as high as the rows. */
  height?: number | string
  /** True: the others move up. False: the two entries change places. */
  swapMode?: boolean
  /** A long press picks an entry up. */
  supportLongpress?: boolean
}

/** The reported lists hold the caller's own entries. */
export interface GridEvents<T> {
  'update:list': [list: T[]]
  getList: [list: T[]]
  /** Also after a drag that was broken off, which changes nothing. */
  handleDragEnd: []
}

export interface CellSlot<T> {
  data: T
  index: number
  /** This is the entry that follows the finger. */
  dragging: boolean
}
