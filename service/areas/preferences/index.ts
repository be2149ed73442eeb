import { defineArea } from '@service/school/area'
import { parentViewRoutes } from './parentView'
import { preferenceRoutes } from './routes'

export default defineArea({
  routes: [...preferenceRoutes, ...parentViewRoutes],
})
