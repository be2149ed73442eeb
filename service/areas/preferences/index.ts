/*
 * Makes the routes for teachers' preferences available as an area.
 */
import { defineArea } from '@service/school/area'
import { preferenceRoutes } from './routes'

export default defineArea({
  routes: preferenceRoutes,
})
