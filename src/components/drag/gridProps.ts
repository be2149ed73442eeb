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
  /** True: the entry is inserted and the others shift. False: the two entries swap. */
  swapMode?: boolean
  /** A long press picks an entry up. */
  supportLongpress?: boolean
}

/** The emitted lists contain the caller's own entry objects. */
export interface GridEvents<T> {
  'update:list': [list: T[]]
  getList: [list: T[]]
  /** Also emitted after a cancelled drag, which changes nothing. */
  handleDragEnd: []
}

export interface CellSlot<T> {
  data: T
  index: number
  /** Whether this entry is being dragged. */
  dragging: boolean
}
