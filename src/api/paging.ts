/** The body of every paged list call. */
export interface PageRequest {
  /** Counted from 1. */
  pageNo: number
  pageSize: number
}

export interface PageResult<T> {
  records: T[]
  /** Number of the page that these records belong to. */
  current: number
  /** How many pages there are; some calls send it as text. */
  pages: number | string
}
