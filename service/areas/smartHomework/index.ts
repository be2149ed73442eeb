/*
 * Joins the area's route lists, its homework kind, its batch kind and its samples into the one
 * definition that `defineArea` gets. Both sample sets use the same two builders, directly for
 * `default` and through `everyTwoWeeks` for `thousandWorks`.
 */
import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { answerRoutes } from './answerRoutes'
import { classReportRoutes } from './classReportRoutes'
import { smartHomework } from './homework'
import { smartHomeworkRoutes } from './homeworkRoutes'
import { submissionRoutes } from './submissionRoutes'
import { resultRoutes } from './resultRoutes'
import { smartBatches } from './records'
import { smartRoutes } from './routes'
import { sampleSmartBatches, sampleSmartHomework } from './samples'

export default defineArea({
  routes: [
    ...smartRoutes,
    ...answerRoutes,
    ...smartHomeworkRoutes,
    ...submissionRoutes,
    ...resultRoutes,
    ...classReportRoutes,
  ],
  homeworkKinds: [smartHomework],
  batchKinds: [smartBatches],
  samples: {
    default: [sampleSmartHomework, sampleSmartBatches],
    thousandWorks: [everyTwoWeeks(sampleSmartHomework, sampleSmartBatches)],
  },
})
