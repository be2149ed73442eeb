import { defineArea } from '@service/school/area'
import { recognitionRoutes } from './routes'
import { sampleRun } from './samples'

/** Finds the pupils on the pages of a whole class, for every kind of homework that has pages. */
export default defineArea({ routes: recognitionRoutes, samples: { default: [sampleRun] } })
