import { inDrawingProcess } from '@service/core/pictures/background'

export const essayDrawing = inDrawingProcess<typeof import('./functions')>(
  new URL('./functions.ts', import.meta.url),
)
