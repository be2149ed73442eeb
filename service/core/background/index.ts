import { fork, type ChildProcess } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { Refusal } from '@service/core/http/refusal'

/** The same functions, returning promises. */
type Async<Module> = {
  [Name in keyof Module]: Module[Name] extends (...input: infer Input) => infer Output
    ? (...input: Input) => Promise<Awaited<Output>>
    : never
}

interface Job {
  module: string
  name: string
  input: unknown[]
  isRetry?: boolean
  resolve(output: unknown): void
  reject(error: Error): void
}

const childFile = fileURLToPath(new URL('./child.mjs', import.meta.url))

/**
 * A process for slow work, so that the server keeps answering while pictures and documents are made.
 * (The drawing library can't write PDFs on a worker thread.) It starts at the first call and ends
 * with the server. The returned function gives the functions of a module, to be run in that process.
 */
export function createBackgroundProcess() {
  const jobs = new Map<number, Job>()
  let lastJob = 0
  let child: ChildProcess | undefined

  function start(): ChildProcess {
    const started = fork(childFile, [], { serialization: 'advanced', execArgv: [] })
    started.on('message', ({ id, output, error }: Answer) => {
      const job = jobs.get(id)!
      jobs.delete(id)
      if (!jobs.size) started.channel!.unref()
      if (error) job.reject(revive(error))
      else job.resolve(output)
    })
    started.on('exit', () => {
      child = undefined
      const unanswered = [...jobs.values()]
      jobs.clear()
      void retry(unanswered)
    })
    // Only running jobs keep the server alive.
    started.unref()
    return started
  }

  function run(job: Job) {
    child ??= start()
    jobs.set(++lastJob, job)
    child.channel!.ref()
    child.send({ id: lastJob, module: job.module, name: job.name, input: job.input })
  }

  /** One job may have crashed the process. Each is retried alone, so that only that one fails. */
  async function retry(unanswered: Job[]) {
    for (const { isRetry, resolve, reject, ...job } of unanswered) {
      if (isRetry) reject(new Error(`${job.module} has ended without an answer`))
      else {
        await new Promise((done, failed) =>
          run({ ...job, isRetry: true, resolve: done, reject: failed }),
        ).then(resolve, reject)
      }
    }
  }

  return <Module extends object>({ href: module }: URL) => {
    const callOf =
      (_: object, name: string) =>
      (...input: unknown[]) =>
        new Promise((resolve, reject) => run({ module, name, input, resolve, reject }))
    return new Proxy({}, { get: callOf }) as Async<Module>
  }
}

interface Answer {
  id: number
  output?: unknown
  error?: { code: unknown; message: string; stack: string }
}

const revive = ({ code, message, stack }: NonNullable<Answer['error']>) =>
  typeof code === 'number' ? new Refusal(code, message) : new Error(message, { cause: stack })
