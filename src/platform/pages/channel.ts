type Handler = (data: never) => void

/** One end of the channel between a page and its opener. Pages see it as a `TypedChannel`. */
export interface Channel {
  /** Returns whether there is a listener; otherwise the message is buffered until there is one. */
  emit(name: string, data?: unknown): boolean
  on(name: string, handler: Handler): void
}

class End implements Channel {
  other!: End
  private handlers = new Map<string, Handler[]>()
  /** Messages that nobody listens to yet: pages listen only once they are mounted. */
  private waiting = new Map<string, unknown[]>()

  emit(name: string, data?: unknown) {
    return this.other.receive(name, data)
  }

  on(name: string, handler: Handler) {
    this.handlers.set(name, [...(this.handlers.get(name) ?? []), handler])
    const buffered = this.waiting.get(name) ?? []
    this.waiting.delete(name)
    for (const data of buffered) this.receive(name, data)
  }

  private receive(name: string, data: unknown) {
    const handlers = this.handlers.get(name)
    if (!handlers) {
      this.waiting.set(name, [...(this.waiting.get(name) ?? []), data])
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

export function createChannel(): [opener: Channel, opened: Channel] {
  const [a, b] = [new End(), new End()]
  a.other = b
  b.other = a
  return [a, b]
}
