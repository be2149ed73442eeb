/*
 * Adds the routes of the textbook catalogue to the service.
 */
import { defineArea } from '@service/school/area'
import { textbookRoutes } from './routes'

export default defineArea({
  routes: textbookRoutes,
})
