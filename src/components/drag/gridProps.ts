import type { StyleValue } from 'vue'

export type DragDirection = 'all' | 'vertical' | 'horizontal' | 'none'

/** Props shared by the sortable grids. */
export interface GridProps<T> {
  list: readonly T[]
  /**
   * The field that identifies an entry, even when the list changes during a drag. Without this
   * field, the entry object itself must stay the same.
   */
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
  /** False: the first movement already picks it up, so that a swipe no longer scrolls the page. */
  longpress?: boolean
  /** Where a cell may be dragged; by default up and down in a single column, else anywhere. */
  direction?: DragDirection
  /** False: the others jump out of the way. */
  animation?: boolean
  /** The higher, the faster they make room. */
  damping?: number
  /** Touches stay in the grid: they neither scroll the page nor, in rows, reach what is around. */
  isStopPropagation?: boolean
  /** For each cell. */
  slotContentStyle?: StyleValue
}

/** In pixels, as a style. */
export interface BoxStyle {
  width: string
  height: string
}

/** Each is emitted at first and at every change. */
export interface SizeEvents {
  /** The size of a cell. */
  getViewStyle: [size: BoxStyle]
  /** The height of a cell, in pixels. */
  getItemHeight: [height: number]
  /** The size of all cells together. */
  getAreaStyle: [size: BoxStyle]
}

/** The emitted lists contain the caller's own entry objects. */
export interface GridEvents<T> extends SizeEvents {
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
