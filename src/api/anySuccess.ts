import type { ApiEnvelope } from './apiClient'

/** For calls that may report a success as code 0 or as `success`, with the data beside it. */
export async function anySuccess<T>(call: Promise<T>): Promise<T> {
  try {
    return await call
  } catch (error) {
    const { code, success, data } = (error ?? {}) as ApiEnvelope & { success?: unknown }
    if ((code === 0 || success === true) && data) return data as T
    throw error
  }
}
