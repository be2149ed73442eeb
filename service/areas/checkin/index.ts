import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { exportRoutes } from './exportRoutes'
import { checkins } from './homework'
import { rankRoutes } from './ranks'
import { recordRoutes } from './recordRoutes'
import { sampleCheckins } from './samples'
import { taskRoutes } from './taskRoutes'

export default defineArea({
  routes: [...taskRoutes, ...recordRoutes, ...rankRoutes, ...exportRoutes],
  homeworkKinds: [checkins],
  samples: { default: [sampleCheckins], thousandWorks: [everyTwoWeeks(sampleCheckins)] },
})
