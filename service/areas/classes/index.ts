import { defineArea } from '@service/school/area'
import { sampleClasses } from '@service/school/samples'
import { classRoutes } from './routes'

export default defineArea({
  routes: classRoutes,
  samples: { default: [sampleClasses] },
})
