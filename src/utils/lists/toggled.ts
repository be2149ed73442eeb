/** A copy of the selection with `entry` added or removed. */
export const toggled = <T>(chosen: T[], entry: T): T[] =>
  chosen.includes(entry) ? chosen.filter((other) => other !== entry) : [...chosen, entry]
