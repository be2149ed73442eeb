import type { PageRequest, PageResult } from '@/api/paging'
import type { Fields } from './http/declaredCalls'

/** The page of a list that a request asks for. */
export function pageOf<T>(list: T[], { pageNo, pageSize }: Fields<PageRequest>): PageResult<T> {
  const size = wholeNumber(pageSize, 5)
  const current = wholeNumber(pageNo, 1)
  return {
    records: list.slice((current - 1) * size, current * size),
    current,
    pages: Math.ceil(list.length / size),
  }
}

const wholeNumber = (value: unknown, fallback: number) =>
  Math.max(1, Math.floor(Number(value)) || fallback)

interface Dated {
  id: string
  createTime: string
}

/** Ids increase, so they order the records that were created in the same second. */
export const latestFirst = (a: Dated, b: Dated) =>
  b.createTime.localeCompare(a.createTime) || b.id.localeCompare(a.id)
