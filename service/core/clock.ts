export const minute = 60_000
export const day = 24 * 60 * minute

/** The service's own time. Tests run it faster, so that jobs of a minute end in a second. */
export interface Clock {
  now(): number
  /** Runs the job once, after that many milliseconds of this clock. */
  after(milliseconds: number, job: () => unknown): void
  /** Delays due jobs until the returned function is called, so that a test can see them pending. */
  holdJobs(): () => void
  stop(): void
}

export function createClock(speed = 1): Clock {
  const start = Date.now()
  const timers = new Set<NodeJS.Timeout>()
  let held: Promise<void> | undefined

  return {
    now: () => Math.round(start + (Date.now() - start) * speed),
    after(milliseconds, job) {
      const timer = setTimeout(async () => {
        timers.delete(timer)
        await held
        try {
          await job()
        } catch (error) {
          console.error('A job of the local service failed:', error)
        }
      }, milliseconds / speed)
      timers.add(timer)
    },
    holdJobs() {
      let release!: () => void
      held = new Promise((resolve) => (release = resolve))
      return release
    },
    stop() {
      timers.forEach(clearTimeout)
      timers.clear()
    },
  }
}

/** Milliseconds since the epoch as the service writes them: 2026-03-05 08:00:00, local time. */
export function localTime(time: number): string {
  const ahead = new Date(time).getTimezoneOffset() * -60_000
  return new Date(time + ahead).toISOString().slice(0, 19).replace('T', ' ')
}

/** 2026-03-05 */
export const localDate = (time: number) => localTime(time).slice(0, 10)
