/*
 * Registers the scene routes as an area of the service.
 */
import { defineArea } from '@service/school/area'
import { sceneRoutes } from './routes'

export default defineArea({
  routes: sceneRoutes,
})
