import { onScopeDispose, ref, shallowReactive } from 'vue'
import { AnswerCardError } from '@/api/answerCards/AnswerCardError'
import type { AnswerSheetReply, AnswerSheetScanResult } from '@/api/answerCards/answerSheets'
import { readFile, removeFile } from '@/platform/files'
import { pauseBefore, waitsForNetwork } from './retries'

/** Taken by a tap, or by the automatic scan. */
export type ScanSource = 'manual' | 'auto'
export type RecognizeReply = AnswerSheetReply<AnswerSheetScanResult>

interface RecognitionTask {
  id: string
  filePath: string
  status: 'pending' | 'running'
  retry: number
  source: ScanSource
}

const concurrency = 2

/** Sends photos to be recognised, two at a time, in the order in which they were taken. */
export function useRecognitionQueue(options: {
  recognize(photo: Blob): Promise<RecognizeReply>
  handleReply(reply: RecognizeReply, source: ScanSource): void
  /** The photo is lost. */
  showFailure(text: string): void
  /** The photo goes on waiting. */
  showDelay(text: string): void
}) {
  /** Waiting, running, or waiting for another try. */
  const tasks = shallowReactive<RecognitionTask[]>([])
  /** Milliseconds that the last recognition took. */
  const timing = ref({ total: 0, network: 0, recognition: 0 })
  let running = 0
  let sequence = 0
  let hasLeft = false

  function enqueueRecognition(filePath: string, source: ScanSource) {
    // Taken just before the page was left.
    if (hasLeft) return void removeFile(filePath)
    sequence += 1
    const id = `task-${Date.now()}-${sequence}`
    tasks.push({ id, filePath, status: 'pending', retry: 0, source })
    pump()
  }

  function pump() {
    while (running < concurrency) {
      const task = tasks.find(({ status }) => status === 'pending')
      if (!task) return
      task.status = 'running'
      running += 1
      void run(task).finally(() => {
        running -= 1
        pump()
      })
    }
  }

  async function run(task: RecognitionTask) {
    const started = Date.now()
    const photo = await readFile(task.filePath).catch(() => undefined)
    if (!photo?.size) return remove(task) && options.showFailure('文件读取失败')
    let failure = ''
    const reply = await options.recognize(photo).catch((error) => {
      // An ended session has a text of its own.
      failure = error instanceof AnswerCardError ? error.message : waitsForNetwork
    })
    // The page has been left.
    if (!tasks.includes(task)) return
    if (!reply) return void retryLater(task, failure)

    const total = Date.now() - started
    const recognition = reply.data?.processTime ?? 0
    timing.value = { total, recognition, network: Math.max(0, total - recognition) }
    remove(task)
    options.handleReply(reply, task.source)
  }

  async function retryLater(task: RecognitionTask, failure: string) {
    if (task.retry) options.showDelay(failure)
    task.retry += 1
    await pauseBefore(task.retry)
    task.status = 'pending'
    pump()
  }

  /** False when it was removed before. */
  function remove(task: RecognitionTask): boolean {
    const at = tasks.indexOf(task)
    if (at < 0) return false
    tasks.splice(at, 1)
    void removeFile(task.filePath)
    return true
  }

  onScopeDispose(() => {
    hasLeft = true
    for (const task of [...tasks]) remove(task)
  })

  return { tasks, timing, enqueueRecognition }
}
