import type { PageResult } from '@/api/paging'

/**
 * A reply that should be a list; the service may wrap it in a record. Anything else is a failed load,
 * never an empty list.
 */
export function requireList<T>(reply: T[] | null | undefined): T[] {
  const { records, list, data } = (reply ?? {}) as Record<string, unknown>
  const found = [reply, records, list, data].find(Array.isArray)
  if (!found) throw new Error('The reply is not a list')
  return found
}

/** A page without its records counts as empty only where the service says that there are no pages. */
export function recordsOf<T>(page: PageResult<T> | null | undefined): T[] {
  const hasNoPages = String(page?.pages) === '0'
  return requireList(page?.records ?? (hasNoPages ? [] : undefined))
}
