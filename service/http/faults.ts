/** Trouble on demand, for tests of what the app does on a bad day. */
export interface Fault {
  /** Requests whose path contains this text or matches this pattern. */
  path: string | RegExp
  /**
   * slow: answers after `delay`. refuse: answers with a failure. notJson: answers with the web page
   * of a broken gateway. cut: does what was asked, and the connection breaks within the answer.
   */
  kind: 'slow' | 'refuse' | 'cut' | 'notJson'
  /** Real milliseconds before the answer; also for the other kinds. */
  delay?: number
  /** How often; for ever when left out. */
  times?: number
  /** The envelope of a refusal. */
  code?: number
  msg?: string
}

export interface Faults {
  add(fault: Fault): void
  clear(): void
}

export function createFaults() {
  let active: Fault[] = []

  return {
    add: (fault: Fault) => void active.push({ ...fault }),
    clear: () => void (active = []),
    /** The fault that this request meets; counts it. */
    take(path: string): Fault | undefined {
      const fault = active.find((entry) =>
        typeof entry.path === 'string' ? path.includes(entry.path) : entry.path.test(path),
      )
      if (fault?.times !== undefined && --fault.times <= 0) {
        active = active.filter((entry) => entry !== fault)
      }
      return fault
    },
  }
}
