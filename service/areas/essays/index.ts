/*
 * Hands the essay area to the service in one defineArea call: its routes, its kinds of homework
 * and batch, and its samples. The route lists are spread into one flat array, so the routes of a
 * new list have to be added here to belong to the area. The samples form three named sets: `empty`
 * holds just the demo essays, `default` adds works, homework, models, a batch and exports, and
 * `thousandWorks` passes three of the default samples through everyTwoWeeks.
 */
import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { essayEditRoutes } from './editRoutes'
import { essayBatchExportRoutes } from './exports/batchRoutes'
import { essayExportRoutes } from './exports/routes'
import { sampleEssayExports } from './exports/samples'
import { essayHomework } from './homework'
import { essayHomeworkRoutes } from './homeworkRoutes'
import { modelEssayRoutes } from './modelRoutes'
import { essayPictureRoutes } from './pictureRoutes'
import { customPolishRoutes } from './polishing/routes'
import { essayBatches } from './records'
import { essayReviewRoutes } from './reviewRoutes'
import { essayRoutes } from './routes'
import {
  demoEssays,
  sampleEssayHomework,
  sampleEssays,
  sampleModelEssays,
  sampleRunningBatch,
} from './samples'
import { secondDraftRoutes } from './secondDraftRoutes'

export default defineArea({
  routes: [
    ...essayRoutes,
    ...essayEditRoutes,
    ...essayHomeworkRoutes,
    ...essayReviewRoutes,
    ...secondDraftRoutes,
    ...essayPictureRoutes,
    ...modelEssayRoutes,
    ...customPolishRoutes,
    ...essayExportRoutes,
    ...essayBatchExportRoutes,
  ],
  homeworkKinds: [essayHomework],
  batchKinds: [essayBatches],
  samples: {
    empty: [demoEssays],
    default: [
      sampleEssays,
      sampleEssayHomework,
      sampleModelEssays,
      sampleRunningBatch,
      sampleEssayExports,
    ],
    thousandWorks: [everyTwoWeeks(sampleEssays, sampleEssayHomework, sampleRunningBatch)],
  },
})
