/*
 * Joins the token route, the answer sheet routes, two web pages and the sample exams into one
 * area.
 */
import { defineArea } from '@service/school/area'
import { answerSheetRoutes, tokenRoutes } from './routes'
import { sampleSheetExams } from './samples'
import { examListPage, testCardsPage } from './webPages'

export default defineArea({
  routes: tokenRoutes,
  answerCardRoutes: answerSheetRoutes,
  webPages: [examListPage, testCardsPage],
  samples: { default: [sampleSheetExams] },
})
