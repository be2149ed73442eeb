import { htmlReply, jsonReply, Reply } from './reply'

/** A failure that a test injects into the service. */
export interface Fault {
  /** Requests whose path contains this text or matches this pattern. */
  path: string | RegExp
  /**
   * slow: answers after `delay`. late: handles the request at once, but answers after `delay`.
   * refuse: answers with a failure, or refuses a socket. notJson: answers with a gateway's HTML error
   * page. cut: handles the request, then drops the connection during the reply. nullData, noData:
   * answers with a success whose `data` is null, or absent.
   */
  kind: 'slow' | 'late' | 'refuse' | 'cut' | 'notJson' | 'nullData' | 'noData'
  /** Real milliseconds before the answer, of any kind; 3000 for a slow or late one. */
  delay?: number
  /** The answer also waits for this. */
  until?: Promise<void>
  /** How many requests it affects; all when left out. */
  times?: number
  /** The envelope of a refusal. */
  code?: number
  msg?: string
}

export interface Faults {
  add(fault: Fault): void
  /** Such requests wait until the returned function is called: steadier than a `delay`. */
  hold(path: Fault['path'], times?: number): () => void
  clear(): void
}

export function createFaults() {
  let active: Fault[] = []

  return {
    add(fault: Fault) {
      active.push({ delay: ['slow', 'late'].includes(fault.kind) ? 3000 : 0, ...fault })
    },
    hold(path: Fault['path'], times?: number) {
      let release!: () => void
      active.push({ path, times, kind: 'slow', until: new Promise((done) => (release = done)) })
      return release
    },
    clear: () => void (active = []),
    /** The first fault that matches the path. Uses up one of its `times`. */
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

/** The reply that a fault sends instead of the service's. */
export function replyOfFault(fault: Fault | undefined): Reply | undefined {
  if (fault?.kind === 'notJson') return htmlReply('<h1>502 Bad Gateway</h1>', 502)
  if (fault?.kind === 'nullData') return jsonReply({ code: 200, data: null, msg: 'success' })
  if (fault?.kind === 'noData') return jsonReply({ code: 200, msg: 'success' })
  if (fault?.kind !== 'refuse') return undefined
  return jsonReply({ code: fault.code ?? 500, msg: fault.msg ?? '系统繁忙，请稍后再试' })
}
