/*
 * Adds the routes of the combined task list to the service.
 */
import { defineArea } from '@service/school/area'
import { taskRoutes } from './routes'

export default defineArea({
  routes: taskRoutes,
})
