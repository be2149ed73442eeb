import { defineArea } from '@service/school/area'
import { batchRoutes } from './batchRoutes'
import { recordRoutes } from './recordRoutes'

/** What several kinds of homework share. */
export default defineArea({ routes: [...recordRoutes, ...batchRoutes] })
