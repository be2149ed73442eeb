type Handler = (data: never) => void

/** One end of the channel between a page and its opener. Pages see it as a `TypedChannel`. */
export interface Channel {
  /** Returns whether there is a listener; otherwise the message is buffered until there is one. */
  emit(name: string, data?: unknown): boolean
  on(name: string, handler: Handler): void
}

export class ChannelEnd implements Channel {
  other!: ChannelEnd
  private handlers = new Map<string, Handler[]>()
  /** Messages that nobody listens to yet: pages listen only once they are mounted. */
  private waiting = new Map<string, unknown[]>()
  private received = new Map<string, unknown[]>()

  emit(name: string, data?: unknown) {
    append(this.other.received, name, data)
    return this.other.deliver(name, data)
  }

  on(name: string, handler: Handler) {
    append(this.handlers, name, handler)
    const buffered = this.waiting.get(name) ?? []
    this.waiting.delete(name)
    for (const data of buffered) this.deliver(name, data)
  }

  /** For a view that has crashed: drops its listeners, and its successor gets every message again. */
  reset() {
    this.handlers.clear()
    this.waiting = new Map(this.received)
  }

  private deliver(name: string, data: unknown) {
    const handlers = this.handlers.get(name)
    if (!handlers) {
      append(this.waiting, name, data)
      return false
    }
    for (const handler of handlers) {
      try {
        handler(data as never)
      } catch (error) {
        // A listener that throws must not keep the sender from closing.
        console.error(error)
      }
    }
    return true
  }
}

function append<T>(lists: Map<string, T[]>, name: string, entry: T) {
  lists.set(name, [...(lists.get(name) ?? []), entry])
}

export function createChannel(): [opener: ChannelEnd, opened: ChannelEnd] {
  const [a, b] = [new ChannelEnd(), new ChannelEnd()]
  a.other = b
  b.other = a
  return [a, b]
}
