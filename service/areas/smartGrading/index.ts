import { defineArea } from '@service/school/area'
import { gradingRoutes } from './routes'

/** What homework that is graded by AI and homework that the teacher reads have in common. */
export default defineArea({ routes: gradingRoutes })
