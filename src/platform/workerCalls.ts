/** How long a call waits for its worker to load, in milliseconds. */
const patience = 3000

interface Running {
  worker: Worker
  isReady: boolean
  /** Resolves when the worker is ready, has failed, or has been waited for long enough. */
  started: Promise<void>
}

/**
 * Calls a worker, which starts with the first call. A call resolves to undefined when the worker
 * cannot be loaded, because the phone is offline or a release has replaced its file, and when it
 * stops in the middle. The caller then does the work on the page: nothing is transferred, so it
 * still has what it sent.
 */
export class WorkerClient<Request, Reply> {
  private running?: Running
  private readonly waiting = new Set<() => void>()

  constructor(private readonly createWorker: () => Worker) {}

  async call(request: Request): Promise<Reply | undefined> {
    if (typeof Worker === 'undefined') return undefined
    const running = this.start()
    await running.started
    if (!running.isReady) return undefined
    const { port1, port2 } = new MessageChannel()
    const reply = await new Promise<Reply | undefined>((resolve) => {
      const giveUp = () => resolve(undefined)
      this.waiting.add(giveUp)
      port1.onmessage = ({ data }: MessageEvent<Reply>) => {
        this.waiting.delete(giveUp)
        resolve(data)
      }
      running.worker.postMessage(request, [port2])
    })
    port1.close()
    return reply
  }

  /** Loads the worker ahead of the first call. */
  start(): Running {
    if (this.running) return this.running
    const worker = this.createWorker()
    const running: Running = { worker, isReady: false, started: Promise.resolve() }
    running.started = new Promise((resolve) => {
      worker.onmessage = () => {
        running.isReady = true
        resolve()
      }
      worker.onerror = () => {
        this.stop()
        resolve()
      }
      // On a poor network the worker may still load later, and answers the calls after that.
      setTimeout(resolve, patience)
    })
    return (this.running = running)
  }

  stop() {
    if (!this.running) return
    this.running.worker.terminate()
    this.running.isReady = false
    this.running = undefined
    for (const giveUp of this.waiting) giveUp()
    this.waiting.clear()
  }
}

/** The worker's side of a `WorkerClient`. */
export function answerCalls<Request, Reply>(answer: (request: Request) => Promise<Reply>) {
  self.onmessage = async ({ data, ports: [port] }: MessageEvent<Request>) =>
    port.postMessage(await answer(data))
  self.postMessage('ready')
}
