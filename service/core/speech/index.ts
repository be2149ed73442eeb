import { createBackgroundProcess } from '@service/core/background'

/** Makes real recordings with synthetic voices. Long ones keep no drawing waiting. */
export const speech = createBackgroundProcess()<typeof import('./voices')>(
  new URL('./voices.ts', import.meta.url),
)
