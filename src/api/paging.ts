/** The body of every paged list call. */
export interface PageRequest {
  /** Counted from 1. */
  pageNo: number
  pageSize: number
}

export interface PageResult<T> {
  records: T[]
  /** Number of the page that these records belong to. Some calls send both numbers as text. */
  current: number | string
  /** How many pages there are. */
  pages: number | string
}
