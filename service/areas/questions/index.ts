/*
 * Combines the question routes and the assisting routes into one area, with its sample questions.
 */
import { defineArea } from '@service/school/area'
import { assistRoutes } from './assistRoutes'
import { questionRoutes } from './routes'
import { sampleQuestions } from './samples'

export default defineArea({
  routes: [...questionRoutes, ...assistRoutes],
  samples: { default: [sampleQuestions] },
})
