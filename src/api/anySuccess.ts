import type { ApiEnvelope } from './apiClient'

/**
 * For calls that may report a success as code 0 or as `success`, with the data beside it. Without
 * data they have failed, unless `empty` says what that stands for.
 */
export async function anySuccess<T>(call: Promise<T>, empty?: T): Promise<T> {
  try {
    return await call
  } catch (error) {
    const { code, success, data } = (error ?? {}) as ApiEnvelope & { success?: unknown }
    const result = data || empty
    if ((code === 0 || success === true) && result) return result as T
    throw error
  }
}
