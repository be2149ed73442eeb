/** What is chosen after a tap on one of the entries. */
export const toggled = <T>(chosen: T[], entry: T): T[] =>
  chosen.includes(entry) ? chosen.filter((other) => other !== entry) : [...chosen, entry]
