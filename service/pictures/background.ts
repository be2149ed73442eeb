import { inBackground } from '@service/background'

/** Everything that draws, on a thread that all who need pictures share. */
export const pictures = inBackground<typeof import('.')>(new URL('./index.ts', import.meta.url))
