/*
 * Makes the textbook and word routes one area of the service.
 */
import { defineArea } from '@service/school/area'
import { englishWordRoutes } from './routes'

export default defineArea({
  routes: englishWordRoutes,
})
