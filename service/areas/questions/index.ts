import { defineArea } from '@service/school/area'
import { questionRoutes } from './routes'
import { sampleQuestions } from './samples'

export default defineArea({
  routes: questionRoutes,
  samples: { default: [sampleQuestions] },
})
