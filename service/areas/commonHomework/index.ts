/*
 * Bundles the area's routes, marking included, with its homework kind and samples; the
 * thousandWorks set repeats the default sample through everyTwoWeeks.
 */
import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { commonHomework } from './homework'
import { commonMarking } from './marking'
import { commonRoutes } from './routes'
import { sampleCommonHomework } from './samples'

export default defineArea({
  routes: [...commonRoutes, ...commonMarking],
  homeworkKinds: [commonHomework],
  samples: {
    default: [sampleCommonHomework],
    thousandWorks: [everyTwoWeeks(sampleCommonHomework)],
  },
})
