import { inDrawingProcess } from '@service/core/pictures/background'

export const sheetDrawing = inDrawingProcess<typeof import('./functions')>(
  new URL('./functions.ts', import.meta.url),
)
