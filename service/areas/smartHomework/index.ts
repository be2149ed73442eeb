import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { smartHomework } from './homework'
import { smartBatches } from './records'
import { smartRoutes } from './routes'
import { sampleSmartBatches, sampleSmartHomework } from './samples'

export default defineArea({
  routes: smartRoutes,
  homeworkKinds: [smartHomework],
  batchKinds: [smartBatches],
  samples: {
    default: [sampleSmartHomework, sampleSmartBatches],
    thousandWorks: [everyTwoWeeks(sampleSmartHomework, sampleSmartBatches)],
  },
})
