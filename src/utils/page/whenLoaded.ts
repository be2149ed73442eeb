import { watch, type Ref } from 'vue'

/** Runs once: now, or as soon as the record has loaded. */
export function whenLoaded<T>(record: Ref<T | undefined>, apply: (loaded: T) => unknown) {
  if (record.value !== undefined) apply(record.value)
  else watch(record, (loaded) => apply(loaded as T), { once: true })
}
