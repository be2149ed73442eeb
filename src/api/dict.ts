import { apiClient } from './apiClient'

/** One entry of the service's option lists: grades, subjects, writing styles, time ranges. */
export interface DictOption {
  label: string
  value: string
}

const cache = new Map<string, DictOption[]>()
const underWay = new Map<string, Promise<DictOption[]>>()

/**
 * The options of a dictionary, or the fallback when the service has none to give. Never fails.
 * Either is kept for the rest of the run unless `useCache` is false.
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
    const found = await askOnce(key)
    if (found.length) options = found
  } catch (error) {
    console.error(`字典 ${key} 获取失败`, error)
  }
  if (useCache) cache.set(key, copy(options))
  return copy(options)
}

/** Callers change the lists they get. */
const copy = (options: DictOption[]) => options.map((option) => ({ ...option }))

/** Look-ups of one dictionary at the same time share a request. */
function askOnce(key: string) {
  const asked = underWay.get(key) ?? ask(key).finally(() => underWay.delete(key))
  underWay.set(key, asked)
  return asked
}

async function ask(key: string): Promise<DictOption[]> {
  const entries = await apiClient.get<unknown>(`/user/common/dict/getEnumMapByKey/${key}`)
  if (!Array.isArray(entries)) return []
  return entries
    .map((entry) => ({ label: String(entry?.label || ''), value: String(entry?.value || '') }))
    .filter(({ label, value }) => label && value)
}
