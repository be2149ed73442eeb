import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { commonHomework } from './homework'
import { commonRoutes } from './routes'
import { sampleCommonHomework } from './samples'

export default defineArea({
  routes: commonRoutes,
  homeworkKinds: [commonHomework],
  samples: {
    default: [sampleCommonHomework],
    thousandWorks: [everyTwoWeeks(sampleCommonHomework)],
  },
})
