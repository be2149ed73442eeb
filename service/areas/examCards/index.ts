import { defineArea } from '@service/school/area'
import { publishRoutes, remindRoutes } from './publishRoutes'
import { sampleCardExams } from './samples'
import { quotaRoutes, scanRoutes } from './scanRoutes'
import { cardExamsPage, examReportPage, printedExamPage } from './webPages'

/** Exams with answer cards of several pages, whose results go to the parents. */
export default defineArea({
  routes: [...quotaRoutes, ...remindRoutes],
  answerCardRoutes: [...scanRoutes, ...publishRoutes],
  webPages: [cardExamsPage, printedExamPage, examReportPage],
  samples: { default: [sampleCardExams] },
})
