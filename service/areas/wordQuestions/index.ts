import { defineArea } from '@service/school/area'
import { questionRoutes } from './routes'

export default defineArea({
  routes: questionRoutes,
})
