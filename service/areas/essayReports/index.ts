import { defineArea } from '@service/school/area'
import { reportPage, reportRoutes } from './classReport'
import { duplicateRoutes } from './duplicates'
import { sampleCopiedHomework, sampleReportedHomework } from './samples'
import { sentenceRoutes } from './sentences'
import { statisticRoutes } from './statistics'
import { tableRoutes } from './tables'

/** What a teacher learns from the essays of a class once they are graded. */
export default defineArea({
  routes: [
    ...duplicateRoutes,
    ...sentenceRoutes,
    ...statisticRoutes,
    ...reportRoutes,
    ...tableRoutes,
  ],
  webPages: [reportPage],
  samples: { default: [sampleCopiedHomework, sampleReportedHomework] },
})
