import { WorkerClient } from '@/platform/workerCalls'

const worker = new WorkerClient<Blob, Blob | undefined>(
  () => new Worker(new URL('./dataUrlWorker.ts', import.meta.url), { type: 'module' }),
)

/** Loads the worker before the first photo waits for it. */
export const prepareDataUrls = () => void worker.start()

/**
 * JSON in which each file of the value is its data URL; undefined when it has none. The data URL of a
 * photo is a text of megabytes, which would stop the page for a moment at every step: so it is
 * written in a worker, and stays a file.
 */
export async function jsonWithFiles(value: unknown): Promise<Blob | undefined> {
  const place = `file ${Math.random()}`
  const files: Blob[] = []
  const json = JSON.stringify(value, (_, part: unknown) => {
    if (!(part instanceof Blob)) return part
    files.push(part)
    return place
  })
  if (!files.length) return undefined
  const dataUrls = await Promise.all(files.map(toDataUrl))
  const parts = json.split(place).flatMap((text, index) => [text, dataUrls[index] ?? ''])
  return new Blob(parts, { type: 'application/json' })
}

const toDataUrl = async (file: Blob): Promise<Blob> =>
  (await worker.call(file)) ?? new Blob([await readDataUrl(file)])

const readDataUrl = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
