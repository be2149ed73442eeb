/** Thrown by a handler to refuse a call: it becomes the envelope's `code` and `msg`. */
export class Refusal extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message)
  }
}
