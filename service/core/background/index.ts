import { fork, type ChildProcess } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { Refusal } from '@service/core/http/router'

/** The same functions, answering later. */
type Later<Module> = {
  [Name in keyof Module]: Module[Name] extends (...input: infer Input) => infer Output
    ? (...input: Input) => Promise<Awaited<Output>>
    : never
}

interface Job {
  name: string
  input: unknown[]
  isSecondTry?: boolean
  resolve(output: unknown): void
  reject(error: Error): void
}

const childFile = fileURLToPath(new URL('./child.mjs', import.meta.url))

/**
 * Runs the functions of a module in a process of their own, so that the server goes on answering
 * while pictures and documents are made. (The drawing library can't write PDFs on another thread.)
 * The process starts at the first call and ends with the server.
 */
export function inBackground<Module extends object>(module: URL): Later<Module> {
  const jobs = new Map<number, Job>()
  let lastJob = 0
  let child: ChildProcess | undefined

  function start(): ChildProcess {
    const started = fork(childFile, [module.href], { serialization: 'advanced', execArgv: [] })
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
      void tryAgain(unanswered)
    })
    // Only work under way keeps the server from ending.
    started.unref()
    return started
  }

  function run(job: Job) {
    child ??= start()
    jobs.set(++lastJob, job)
    child.channel!.ref()
    child.send({ id: lastJob, name: job.name, input: job.input })
  }

  /** One job may have ended the process. The others had no fault in that, so each runs alone. */
  async function tryAgain(unanswered: Job[]) {
    for (const { isSecondTry, resolve, reject, ...job } of unanswered) {
      if (isSecondTry) reject(new Error(`${module} has ended without an answer`))
      else {
        await new Promise((done, failed) =>
          run({ ...job, isSecondTry: true, resolve: done, reject: failed }),
        ).then(resolve, reject)
      }
    }
  }

  const callOf =
    (_: object, name: string) =>
    (...input: unknown[]) =>
      new Promise((resolve, reject) => run({ name, input, resolve, reject }))
  return new Proxy({}, { get: callOf }) as Later<Module>
}

interface Answer {
  id: number
  output?: unknown
  error?: { code: unknown; message: string; stack: string }
}

const revive = ({ code, message, stack }: NonNullable<Answer['error']>) =>
  typeof code === 'number' ? new Refusal(code, message) : new Error(message, { cause: stack })
