import { createPolishTask, type PolishRequest } from '@/api/essays/customPolish'
import { failureCode } from '@/api/failure'

type TaskRequest = Omit<PolishRequest, 'requestKey'>

/**
 * Creates re-polish tasks. After a network error the same request reuses its key, so that the service
 * does not start a second task.
 */
export function taskCreator(answerId: string) {
  let unanswered: { body: string; requestKey: string } | undefined

  const isRepeated = (request: TaskRequest) => unanswered?.body === JSON.stringify(request)

  async function createTask(request: TaskRequest) {
    const { requestKey } = isRepeated(request) ? unanswered! : newKey(answerId)
    unanswered = { body: JSON.stringify(request), requestKey }
    try {
      const task = await createPolishTask(answerId, { requestKey, ...request })
      unanswered = undefined
      return task
    } catch (error) {
      if (failureCode(error) !== undefined) unanswered = undefined
      throw error
    }
  }

  return { createTask, isRepeated }
}

const newKey = (answerId: string) => ({
  requestKey: `${answerId}-${Date.now()}-${Math.floor(Math.random() * 100_000)}`,
})
