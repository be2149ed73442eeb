import { defineArea } from '@service/school/area'
import { answerSheetRoutes, tokenRoutes } from './routes'
import { sampleSheetExams } from './samples'

export default defineArea({
  routes: tokenRoutes,
  answerCardRoutes: answerSheetRoutes,
  samples: { default: [sampleSheetExams] },
})
