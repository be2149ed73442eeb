/*
 * Joins the scan homework's routes, web page, homework kind and samples into one area. The larger
 * sample set repeats the homework through `everyTwoWeeks` and leaves out the rule templates.
 */
import { everyTwoWeeks } from '@service/core/samples'
import { defineArea } from '@service/school/area'
import { scanHomework } from './homework'
import { homeworkRoutes } from './homeworkRoutes'
import { pupilCodeRoutes } from './pupilCodes'
import { registrationRoutes } from './registrationRoutes'
import { ruleRoutes } from './rules'
import { statisticsPage } from './webPage'
import { sampleRuleTemplates, sampleScanHomework } from './samples'

export default defineArea({
  routes: [...homeworkRoutes, ...ruleRoutes, ...registrationRoutes, ...pupilCodeRoutes],
  webPages: [statisticsPage],
  homeworkKinds: [scanHomework],
  samples: {
    default: [sampleScanHomework, sampleRuleTemplates],
    thousandWorks: [everyTwoWeeks(sampleScanHomework)],
  },
})
