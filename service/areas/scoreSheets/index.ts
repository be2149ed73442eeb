/*
 * Joins the routes, the homework kind and the samples of score sheets into one area for the
 * service. The second sample set passes the same sample through everyTwoWeeks, so both sets share
 * one definition.
 */
import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { analysisRoutes } from './analysisRoutes'
import { comparisonRoutes } from './comparisonRoutes'
import { familyRoute } from './family'
import { importRoutes } from './importRoutes'
import { recordRoutes } from './recordRoutes'
import { sampleScoreSheets } from './samples'
import { sheetRoutes } from './sheetRoutes'
import { scoreSheets } from './sheets'

export default defineArea({
  routes: [
    ...sheetRoutes,
    ...recordRoutes,
    ...importRoutes,
    ...analysisRoutes,
    ...comparisonRoutes,
    familyRoute,
  ],
  homeworkKinds: [scoreSheets],
  samples: { default: [sampleScoreSheets], thousandWorks: [everyTwoWeeks(sampleScoreSheets)] },
})
