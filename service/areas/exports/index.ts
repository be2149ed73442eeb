/*
 * Declares the area that serves the routes of the export centre.
 */
import { defineArea } from '@service/school/area'
import { exportRoutes } from './routes'

export default defineArea({
  routes: exportRoutes,
})
