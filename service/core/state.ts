import { randomInt } from 'node:crypto'

/**
 * The data of one running service. It has no central list: tables and values are declared where
 * they are used, with `defineTable` and `defineValue`.
 */
export interface State {
  /** By the function that `defineValue` returned. */
  values: Map<object, unknown>
  /** Ids are texts of 19 digits, too long for a number. They increase, in random steps. */
  newId(): string
}

export function createState(): State {
  let lastId = 1_910_000_000_000_000_000n
  return { values: new Map(), newId: () => String((lastId += BigInt(randomInt(1, 1e12)))) }
}

/** Declares a value that each running service has once. It is created at its first use. */
export function defineValue<Value>(create: (state: State) => Value) {
  return function valueOf(state: State): Value {
    if (!state.values.has(valueOf)) state.values.set(valueOf, create(state))
    return state.values.get(valueOf) as Value
  }
}
