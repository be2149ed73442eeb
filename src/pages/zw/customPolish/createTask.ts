import { createPolishTask, type PolishRequest } from '@/api/essays/customPolish'
import { failureCode } from '@/api/failure'

type Wish = Omit<PolishRequest, 'requestKey'>

/**
 * Gives a function that has new versions written. When an answer gets lost, the same wish goes out
 * under the same key again, and the service finds the task that it has started.
 */
export function taskCreator(answerId: string) {
  let unanswered: { wish: string; requestKey: string } | undefined

  return async (request: Wish) => {
    const wish = JSON.stringify(request)
    const { requestKey } = unanswered?.wish === wish ? unanswered : newKey(answerId)
    unanswered = { wish, requestKey }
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
