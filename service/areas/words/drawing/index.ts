import { inDrawingProcess } from '@service/core/pictures/background'

export const wordDrawing = inDrawingProcess<typeof import('./functions')>(
  new URL('./functions.ts', import.meta.url),
)
