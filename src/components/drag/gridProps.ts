/** Props shared by the sortable grids. */
export interface GridProps<T> {
  list: readonly T[]
  /** The field that identifies an entry, even when the list changes during a drag. */
  idField?: string
  /** The number of columns. */
  column?: number
  /** In pixels; by default all cells are as high as the highest. */
  itemHeight?: number | string
  /** Pixels or a CSS length; by default the height of the rows. */
  height?: number | string
  /** A long press picks an entry up. */
  supportLongpress?: boolean
}

export interface GridEvents<T> {
  /** The new order of the caller's own entry objects. */
  'update:list': [list: T[]]
}

export interface CellSlot<T> {
  data: T
  index: number
  /** Whether this entry is being dragged. */
  dragging: boolean
}
