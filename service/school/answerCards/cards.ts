import { inDrawingProcess } from '@service/core/pictures/background'

/**
 * Test cards. Recognising real ones is the service's own work; these carry what they say in a QR
 * code, which is read from the photo that the app really sends.
 */
export const cards = inDrawingProcess<typeof import('./drawing')>(
  new URL('./drawing/index.ts', import.meta.url),
)

/** The bytes of a photo that came as a data URL. */
export const photoOf = (dataUrl: string) =>
  Buffer.from(dataUrl.slice(dataUrl.indexOf(',') + 1), 'base64')
