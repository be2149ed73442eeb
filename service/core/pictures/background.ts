import { createBackgroundProcess } from '@service/core/background'

/** All modules that draw share one process, because starting one takes a second or more. */
export const inDrawingProcess = createBackgroundProcess()

export const pictures = inDrawingProcess<typeof import('.')>(new URL('./index.ts', import.meta.url))
