declare global {
  /** In the browser: the timers, sockets, cameras and microphones that nobody has stopped. */
  function whatRuns(): string[]
}

/**
 * Installs `whatRuns`. Runs in the browser, before the app does. Its functions are methods: for the
 * others, tsx would call a helper that the browser lacks.
 */
export function watchRunning() {
  const timers = new Map<number, string>()
  const devices: Array<() => string | false | undefined> = []
  const { setTimeout, setInterval, clearTimeout } = window
  const openDevice = navigator.mediaDevices.getUserMedia.bind(navigator.mediaDevices)

  const lists = {
    /** Named by the place in the built app that has started it. */
    addTimer(id: number) {
      timers.set(id, `timer of ${new Error().stack!.split('\n')[3].replace(/.*\/|\)/g, '')}`)
      return id
    },
    endTimer(id: number) {
      timers.delete(id)
      clearTimeout(id)
    },
    addDevice<Device extends object>(device: Device, name: string, isOn: (it: Device) => boolean) {
      // Held weakly, or the list itself would keep closed pages in memory.
      const held = new WeakRef(device)
      devices.push(() => {
        const kept = held.deref()
        return kept && isOn(kept) && name
      })
      return device
    },
  }

  Object.assign(window, {
    whatRuns() {
      return [...timers.values(), ...devices.map((name) => name()).filter(Boolean)]
    },
    setTimeout(run: (...values: unknown[]) => void, delay?: number, ...values: unknown[]) {
      const id: number = setTimeout(() => {
        timers.delete(id)
        run(...values)
      }, delay)
      return lists.addTimer(id)
    },
    setInterval(run: TimerHandler, delay?: number) {
      return lists.addTimer(setInterval(run, delay))
    },
    clearTimeout: lists.endTimer,
    clearInterval: lists.endTimer,
    WebSocket: new Proxy(WebSocket, {
      construct(Socket, [address]) {
        const name = `socket ${new URL(address).pathname}`
        return lists.addDevice(new Socket(address), name, (it) => it.readyState <= Socket.OPEN)
      },
    }),
    AudioContext: new Proxy(AudioContext, {
      construct(Context, [options]) {
        return lists.addDevice(new Context(options), 'sound', (it) => it.state === 'running')
      },
    }),
  })
  navigator.mediaDevices.getUserMedia = async (wanted) => {
    const stream = await openDevice(wanted)
    for (const track of stream.getTracks()) {
      lists.addDevice(track, track.kind, (it) => it.readyState === 'live')
    }
    return stream
  }
}
