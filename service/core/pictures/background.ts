import { inBackground } from '@service/core/background'

/** Everything that draws, on a thread that all who need pictures share. */
export const pictures = inBackground<typeof import('@service/core/pictures')>(
  new URL('./index.ts', import.meta.url),
)
