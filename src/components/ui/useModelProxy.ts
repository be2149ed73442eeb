import { computed, type WritableComputedRef } from 'vue'

/**
 * Two-way binding of a component's property without a copy of its own: what is written shows only
 * when the parent passes it back in.
 */
export function useModelProxy<Props extends object, Name extends keyof Props & string>(
  props: Props,
  name: Name,
  emit: (event: `update:${Name}`, value: Props[Name]) => void,
): WritableComputedRef<Props[Name]> {
  return computed({
    get: () => props[name],
    set: (value) => emit(`update:${name}`, value),
  })
}
