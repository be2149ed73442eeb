/**
 * Carries the cause of a failed disk operation as `reason`, repeated in its message.
 */
export class FileError extends Error {
  override name = 'FileError'
  constructor(readonly reason: 'missing' | 'exists' | 'full' | 'failed') {
    super(`file:fail ${reason}`)
  }
  get errMsg() {
    return this.message
  }
}
