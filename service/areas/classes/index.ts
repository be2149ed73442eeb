import { defineArea } from '@service/school/area'
import { sampleClasses } from '@service/school/samples'
import { sampleParents } from './parents'
import { pupilRoutes } from './pupilRoutes'
import { classRoutes } from './routes'

export default defineArea({
  routes: [...classRoutes, ...pupilRoutes],
  samples: { default: [sampleClasses, sampleParents] },
})
