/*
 * Adds the upload routes and the sample chat file.
 */
import { defineArea } from '@service/school/area'
import { uploadRoutes } from './routes'
import { sampleChatFile } from './samples'

export default defineArea({
  routes: uploadRoutes,
  samples: { default: [sampleChatFile] },
})
