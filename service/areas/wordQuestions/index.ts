/*
 * Adds the routes for word questions and their sample questions.
 */
import { defineArea } from '@service/school/area'
import { questionRoutes } from './routes'
import { sampleWordQuestions } from './samples'

export default defineArea({
  routes: questionRoutes,
  samples: { default: [sampleWordQuestions] },
})
