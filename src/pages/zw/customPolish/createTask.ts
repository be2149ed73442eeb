import { createPolishTask, type PolishRequest } from '@/api/essays/customPolish'
import { failureCode } from '@/api/failure'

type TaskRequest = Omit<PolishRequest, 'requestKey'>

/**
 * Returns a function that creates a re-polish task. After a network error the same request reuses
 * its key, so that the service does not start a second task.
 */
export function taskCreator(answerId: string) {
  let unanswered: { body: string; requestKey: string } | undefined

  return async (request: TaskRequest) => {
    const body = JSON.stringify(request)
    const { requestKey } = unanswered?.body === body ? unanswered : newKey(answerId)
    unanswered = { body, requestKey }
    try {
      const task = await createPolishTask(answerId, { requestKey, ...request })
      unanswered = undefined
      return task
    } catch (error) {
      if (failureCode(error) !== undefined) unanswered = undefined
      throw error
    }
  }
}

const newKey = (answerId: string) => ({
  requestKey: `${answerId}-${Date.now()}-${Math.floor(Math.random() * 100_000)}`,
})
