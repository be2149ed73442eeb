import { apiClient } from './apiClient'

/** One entry of the service's option lists: grades, subjects, writing styles, time ranges. */
export interface DictOption {
  label: string
  value: string
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/common/dict/getEnumMapByKey/:key': { reply: DictOption[] | null }
  }
}

const cache = new Map<string, DictOption[]>()
const pending = new Map<string, Promise<DictOption[]>>()

/**
 * The options of a dictionary, or the fallback when the service returns none. Never fails.
 * Either is cached until the app closes unless `useCache` is false.
 */
export async function getDictOptions(
  key: string,
  fallback: DictOption[] = [],
  useCache = true,
): Promise<DictOption[]> {
  const cached = useCache && cache.get(key)
  if (cached) return copy(cached)

  let options = fallback
  try {
    const found = await sharedRequest(key)
    if (found.length) options = found
  } catch (error) {
    console.error(`字典 ${key} 获取失败`, error)
  }
  if (useCache) cache.set(key, copy(options))
  return copy(options)
}

/** Callers modify the lists they get, which must not change the cache. */
const copy = (options: DictOption[]) => options.map((option) => ({ ...option }))

/** Concurrent look-ups of one dictionary share a request. */
function sharedRequest(key: string) {
  const request = pending.get(key) ?? requestOptions(key).finally(() => pending.delete(key))
  pending.set(key, request)
  return request
}

async function requestOptions(key: string): Promise<DictOption[]> {
  const entries = await apiClient.get('/user/common/dict/getEnumMapByKey/:key', { key })
  if (!Array.isArray(entries)) return []
  return entries
    .map((entry) => ({ label: String(entry?.label || ''), value: String(entry?.value || '') }))
    .filter(({ label, value }) => label && value)
}
