/*
 * Adds the routes that read words from photos.
 */
import { defineArea } from '@service/school/area'
import { photoRoutes } from './routes'

export default defineArea({
  routes: photoRoutes,
})
