import { Worker } from 'node:worker_threads'
import { Refusal } from '../http/router'

/** The same functions, answering later. */
type Later<Module> = {
  [Name in keyof Module]: Module[Name] extends (...input: infer Input) => infer Output
    ? (...input: Input) => Promise<Awaited<Output>>
    : never
}

interface Job {
  resolve(output: unknown): void
  reject(error: Error): void
}

/**
 * Runs the functions of a module on a thread of their own, so that the server goes on answering
 * while pictures and documents are made. The thread starts at the first call.
 */
export function inBackground<Module extends object>(module: URL): Later<Module> {
  const jobs = new Map<number, Job>()
  let lastJob = 0
  let worker: Worker | undefined

  function startWorker(): Worker {
    const started = new Worker(new URL('./worker.mjs', import.meta.url), {
      workerData: module.href,
    })
    started.on('message', ({ id, output, error }) => {
      const job = jobs.get(id)!
      jobs.delete(id)
      // The program may end while the thread only stands by.
      if (!jobs.size) started.unref()
      if (error) job.reject(reviveError(error))
      else job.resolve(reviveBytes(output))
    })
    started.on('error', (error) => {
      worker = undefined
      jobs.forEach(({ reject }) => reject(error))
      jobs.clear()
    })
    return started
  }

  const callOf =
    (_: object, name: string) =>
    (...input: unknown[]) =>
      new Promise((resolve, reject) => {
        worker ??= startWorker()
        jobs.set(++lastJob, { resolve, reject })
        worker.ref()
      worker.postMessage({ id: lastJob, name, input })
      })
  return new Proxy({}, { get: callOf }) as Later<Module>
}

function reviveError({ code, message, stack }: { code: unknown; message: string; stack: string }) {
  return typeof code === 'number'
    ? new Refusal(code, message)
    : new Error(message, { cause: stack })
}

/** Bytes arrive from another thread without what makes them a Buffer. */
function reviveBytes(output: unknown): unknown {
  if (Array.isArray(output)) return output.map(reviveBytes)
  if (!(output instanceof Uint8Array)) return output
  return Buffer.from(output.buffer, output.byteOffset, output.byteLength)
}
